import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { getTGLFULL } from '#/core/format/dates';
import { getStatusCaptionPbf, getStatusIconPbf, pbfStatus } from '#/core/format/orderStatus';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { type LoggedStep, StatusLog } from '#/core/orders/StatusLog';
import type { Numeric } from '#/core/server/answer';
import { graphql } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

import { numbered, recordIn } from './answers';

export type HistoryParams = { popid: Numeric; popno: string };

const qStatusLog = graphql(`
  query ($input: String) {
    LapPbfDetailStatus(input: $input) {
      status
      data
    }
  }
`);

/** What an order has gone through. */
export const StatusPesananPbf = ({ navigation, route: { params } }: ScreenProps<HistoryParams>) => {
  const session = useSession('appid', 'reg');
  const asked = session && params && { input: JSON.stringify({ a: session.appid, id: params.popid, reg: session.reg }) };
  const { state, answer, refresh } = useAnswer(qStatusLog, asked);
  const log = recordIn<{ detail: ({ popstatus: Numeric; poptanggal: string } | null)[] }>(answer?.LapPbfDetailStatus);
  const steps = Array.isArray(log?.detail) ? log.detail.filter((step) => step !== null) : [];
  const code =
    state === 'failed' ? 'EQK006' : answer?.LapPbfDetailStatus?.status !== 1 || !log ? 'EQK007' : steps.length ? undefined : 'EQK005';
  return (
    <Page navigation={navigation} title="Status Pesanan" loading={state === 'loading'}>
      {code ? (
        <Failed {...numbered(code)} onAgain={refresh} />
      ) : (
        <StatusLog
          number={params?.popno ?? ''}
          steps={steps.map(({ popstatus, poptanggal }) => ({
            icon: getStatusIconPbf(popstatus),
            text: getStatusCaptionPbf(popstatus),
            time: getTGLFULL(poptanggal),
          }))}
        />
      )}
    </Page>
  );
};

const qDeliveryLog = graphql(`
  query ($id: String) {
    getLogStatusPBF(id: $id) {
      status
      message
      data {
        poptanggal
        popstatus
      }
    }
  }
`);

const deliverySteps: Record<string, LoggedStep> = {
  [pbfStatus.paid]: { icon: 'hand-holding-usd', text: 'Pembayaran berhasil' },
  [pbfStatus.sent]: { icon: 'shipping-fast', text: 'Pesanan sedang dikirim' },
};

/** How far a wholesaler is with bringing an order. */
export const DeliveryHistoryScreen = ({ navigation, route: { params } }: ScreenProps<HistoryParams>) => {
  const { state, answer, refresh } = useAnswer(qDeliveryLog, params && { id: String(params.popid) });
  const log = answer?.getLogStatusPBF;
  return (
    <Page navigation={navigation} title="Status Pengiriman Pesanan Online" loading={state === 'loading'}>
      {state === 'failed' || log?.status !== 1 ? (
        <Failed onAgain={refresh} />
      ) : (
        <StatusLog
          number={params?.popno ?? ''}
          steps={(log.data ?? []).flatMap((step) =>
            step ? { icon: '', text: '', ...deliverySteps[step.popstatus ?? ''], time: step.poptanggal ?? '' } : [],
          )}
        />
      )}
    </Page>
  );
};

type PageProps = Pick<ScreenProps, 'navigation'> & { title: string; loading: boolean; children: ReactNode };

const Page = ({ navigation, title, loading, children }: PageProps) => (
  <View style={fullPage}>
    <HeaderCustom navigation={navigation} title={title} backButton disableNotif light />
    {loading ? <FullLoading /> : <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>}
  </View>
);
