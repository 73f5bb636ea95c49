import { View } from 'react-native';

import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import type { Id } from '#/core/server/answer';
import { useSession } from '#/core/session/useSession';
import { Empty, Failed } from '#/core/ui/Empty';
import { fullPage } from '#/core/ui/look';
import { LoadingFullScreen } from '#/core/ui/Progress';
import { DentalHeaderBar } from '#/dental/DentalHeaderBar';

import { DentalRecordScreen } from './DentalRecordScreen';
import { qKlTraRekMedGigiPasienDetail } from './documents';
import type { DentalRecord } from './fields';
import { readRecord } from './record';

/** `kunstatus`: "1" not examined yet, "3" examined and still open, "4" locked. */
export type DentalVisit = { kunid: Id | null; pasid: Id | null; kunstatus: Id | null } & Partial<Earlier>;
/** One of the visit's records, and the day up to which others are offered beside it. */
type Earlier = Pick<DentalRecord, 'rmid' | 'kuntglhistory'>;

/** Fetches the record of a visit and opens it. */
export const DentalHistoryScreen = ({ navigation, route: { params } }: ScreenProps<{ data?: DentalVisit }>) => {
  const session = useSession('appid', 'reg', 'gr_id');
  const visit = params?.data;
  const kunid = String(visit?.kunid ?? '');
  const variables = session && kunid ? { affid: session.appid, reg: session.reg, idpasien: kunid } : undefined;
  const { state, answer, refresh } = useAnswer(qKlTraRekMedGigiPasienDetail, variables);
  const field = answer?.qKlTraRekMedGigiPasienDetail;
  const row = visit?.rmid ? field?.data?.find((one) => one?.rmid === visit.rmid) : field?.data?.[0];
  if (session && visit && row) {
    const record = readRecord(row);
    // the visit may have been given to somebody else since the list was drawn
    const datap = {
      ...record,
      kunid,
      pasid: record.pasid || String(visit.pasid ?? ''),
      kuntglhistory: visit.kuntglhistory ?? record.kuntglhistory,
    };
    return <DentalRecordScreen {...{ navigation, session, datap }} readOnly={String(visit.kunstatus) === '4'} />;
  }
  return (
    <View style={fullPage}>
      <DentalHeaderBar navigation={navigation} title="Rekam Medis Gigi" />
      {!kunid ? (
        <Empty title="Tidak ada Data" />
      ) : state === 'loading' ? (
        <LoadingFullScreen title="Memuat...." />
      ) : (
        // each visit has a record: a busy server says that there is none
        <Failed title={field ? 'Tidak ada Data' : 'Telah Terjadi kesalahan. Silakan coba kembali'} onAgain={refresh} />
      )}
    </View>
  );
};
