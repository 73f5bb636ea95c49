import dayjs from 'dayjs';
import { ScrollView, View } from 'react-native';

import { getTGLFULL, tglDashymd_HMS } from '#/core/format/dates';
import { statusIcon } from '#/core/format/orderStatus';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { StatusLog } from '#/core/orders/StatusLog';
import { graphql } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

import { filStatus, toStep } from './history';

const qCekStatus = graphql(`
  query ($pjnofaktur: String!, $reg: String) {
    CekStatus(pjnofaktur: $pjnofaktur, reg: $reg) {
      status
      data {
        pjstatus
        pjjenis
        statusSebelum
      }
      detailStatus {
        spstatus
        spcreated
        spketerangan
      }
    }
  }
`);

/** The log lies seven hours behind the outlets' clocks, whatever the phone's. */
const shownTime = (text: string | null) => getTGLFULL(tglDashymd_HMS(dayjs(text).add(7, 'hour')));

/** What an order has gone through. */
export const OrderStatusHistory = ({ navigation, route: { params } }: ScreenProps<{ pjnofaktur: string }>) => {
  const session = useSession('reg');
  const pjnofaktur = params?.pjnofaktur ?? '';
  const { state, answer, refresh } = useAnswer(qCekStatus, session && { pjnofaktur, reg: session.reg });
  const order = answer?.CekStatus;
  const log = order?.detailStatus?.flatMap((step) => step ?? []) ?? [];
  const { pjstatus, pjjenis, statusSebelum } = order?.data ?? {};
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Status Pesanan" backButton disableNotif />
      {state === 'loading' ? (
        <FullLoading />
      ) : state === 'failed' || order?.status !== 1 ? (
        <Failed onAgain={refresh} />
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled">
          <StatusLog
            number={pjnofaktur}
            steps={
              log.length
                ? log.map(({ spstatus, spketerangan, spcreated }) => ({
                    icon: statusIcon(spstatus),
                    text: spketerangan ?? '',
                    time: shownTime(spcreated),
                  }))
                : filStatus(pjstatus, pjjenis, statusSebelum).map(toStep)
            }
          />
        </ScrollView>
      )}
    </View>
  );
};
