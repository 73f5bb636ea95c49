import { Empty } from '#/core/ui/Empty';

/** Two lines in place of what there is not, or could not be had. */
export const NoDataView = ({ capt1, capt2 }: { capt1?: string; capt2?: string }) => (
  <Empty icon="info-circle" title={capt1 || 'Tidak Ada Data!'} hint={capt2 || 'Tidak ada data yang ditampilkan.'} />
);
