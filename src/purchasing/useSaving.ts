import { useStore } from 'react-redux';

import { systemAlert } from '#/core/device/alert';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { finishTyping } from '#/core/ui/form/typing';

import { usePurchaseAction } from './api';
import { lacksBatch, lacksBonusBatch } from './lines';
import type { PurchaseLine, Sent } from './purchase';
import { type Act, type CartKind, onProsesSimpanPembelian } from './save';
import { setPurchase, startPurchase } from './state';
import { pricesNow } from './verification/pricesNow';

/** What a line lacks to be saved. */
const notes = {
  entry: (line: PurchaseLine) => {
    const name = `(${line.obatnama} : ${line.sonama})`;
    return [
      lacksBatch(line) && `- No. Batch dan Tanggal Expired belum diisi. ${name}`,
      lacksBonusBatch(line) && ` - No. Batch Bonus dan Tanggal Expired Bonus belum diisi. ${name}`,
    ];
  },
  verification: (line: PurchaseLine) => [
    lacksBatch(line) && `- Ada No Batch atau Tanggal Expired yang belum terisi di Obat ${line.obatnama} satuan ${line.sonama}.`,
  ],
};

const sure = 'Apakah Anda yakin data sudah benar?';
type Question = { title: string; message: string };
const questions: Record<CartKind, Record<Act, Question>> = {
  entry: {
    SIMPAN: {
      title: 'Konfirmasi Pembelian',
      message: `${sure}. Jika 'YA' data pembelian akan disimpan, silakan melanjutkan proses verifikasi.`,
    },
    PENDING: { title: 'Konfirmasi Pembelian (Pending)', message: sure },
    BATAL: { title: '', message: '' },
  },
  verification: {
    SIMPAN: { title: 'Konfirmasi Pembelian', message: `${sure}. Jika 'YA' data pembelian akan disimpan.` },
    PENDING: { title: 'Konfirmasi Pending Pembelian', message: 'Apakah Anda yakin akan melakukan pending pembelian ?' },
    BATAL: { title: 'Konfirmasi Batal Pembelian', message: 'Apakah Anda yakin akan membatalkan verifikasi pembelian ?' },
  },
};

export const yesNo = { confirmText: 'YA', cancelText: 'TIDAK' };

const newPrices = 'Periksa harga jual yang berlaku setelah faktur ini diproses.';
const whichPrices = 'Harga jual di faktur ini berbeda dengan harga jual sekarang. Harga mana yang dipakai?';
/** Belongs to a question before the cart is given up: a save without an answer may have been carried out all the same. */
export const mayStay = (unanswered: readonly Sent[]) => {
  const sent = unanswered.at(-1)?.pemHeader.pemofaktur;
  return sent
    ? `\n\nFaktur ${sent} mungkin sudah tersimpan di server, dan bisa diproses. Tekan TIDAK, lalu simpan lagi untuk memeriksa.`
    : '';
};

/** Asked before what is picked from a list takes the place of the cart. */
export const replacing = (list: 'PO' | 'Pending') => ({
  title: 'Sudah ada item di keranjang',
  message: `Apakah anda yakin mau membatalkan item yang sudah ada dan mengganti dengan item dari daftar ${list}?`,
});

/**
 * The buttons of a purchase's cart: they check it, ask, save it, and then begin a new one. `pick` opens the list of stored
 * purchases, where one that somebody else has changed is taken over again.
 */
export function useSaving(
  kind: CartKind,
  { warn, ask, pick }: Alerts & { pick: () => void },
): [press: (act: Act) => void, saving: boolean] {
  const store = useStore<RootState>();
  const dispatch = useAppDispatch();
  const [save, saving] = usePurchaseAction(async (act: Act, pricesHold = kind === 'entry' || act !== 'SIMPAN') => {
    if (!pricesHold) {
      const { cart, differ, told } = await pricesNow(store.getState().pembelianReducer);
      const goOn = () => void save(act, true);
      const useNow = () => {
        dispatch(setPurchase('cart', cart));
        goOn();
      };
      const choices = [
        { text: 'PAKAI HARGA FAKTUR', onPress: goOn },
        { text: 'PAKAI HARGA SEKARANG', onPress: useNow },
      ];
      if (told.length) {
        return void systemAlert('Harga Jual Berbeda', [differ ? whichPrices : newPrices, ...told].join('\n\n'), [
          { text: 'KEMBALI' },
          ...(differ ? choices : [{ text: 'PROSES', onPress: goOn }]),
        ]);
      }
    }
    const outcome = await dispatch(onProsesSimpanPembelian(kind, act));
    if (!outcome) return;
    // the cart stays until another purchase takes its place
    warn(outcome.message, { title: outcome.title, after: outcome.again ? pick : undefined });
    if (outcome.done) await dispatch(startPurchase());
  });
  const press = (act: Act) => {
    if (!finishTyping()) return;
    const { pemHeader, cart } = store.getState().pembelianReducer;
    if (!pemHeader.pemofaktur.trim()) return warn('No. Faktur tidak boleh kosong', { title: 'No. Faktur' });
    if (!String(pemHeader.supid).trim()) return warn('Supplier tidak boleh kosong', { title: 'Supplier' });
    if (!cart.length) return warn('Anda belum menginput obat !', { title: 'Data Obat' });
    const gaps = cart.flatMap(notes[kind]).filter(Boolean);
    if (gaps.length) return warn(gaps.join('\n\n'), { title: 'Data Obat Tidak Lengkap', messageAlign: 'left' });
    ask({ ...questions[kind][act], ...yesNo }, () => save(act));
  };
  return [press, saving];
}
