import { realtime } from '@backoffice/cloud/realtime';
import { captions, type NewOrder, orderOf, type Step, storeOrder, take } from '@backoffice/online-store/orders';
import { booksAt } from '@backoffice/world/outlets';

import { careless } from './careless';

type Question = { order?: Partial<NewOrder>; steps?: Step[]; yes: number; no: number; colleague: Step };

/** What waits for the outlet, where its answers lead to, and how a colleague answers. */
const questions: Question[] = [
  { yes: 8, no: 2, colleague: 'accept' },
  { order: { delivery: 1 }, yes: 9, no: 2, colleague: 'reject' },
  { order: { homecare: true }, yes: 44, no: 45, colleague: 'accept' },
  { steps: ['accept'], yes: 12, no: 16, colleague: 'ready to be delivered' },
  { steps: ['accept', 'customer asks to cancel'], yes: 2, no: 8, colleague: 'refuse cancelling' },
  { order: { homecare: true }, steps: ['accept', 'customer asks to cancel'], yes: 48, no: 44, colleague: 'accept cancelling' },
  { steps: ['accept', 'ready to be delivered', 'on its way', 'delivered', 'complain'], yes: 32, no: 31, colleague: 'accept complaint' },
];
const buttons = { yes: /^(Terima|Terima Pembatalan|Siap Diantar)$/, no: /^(Tolak|Tolak Pembatalan|Ajukan Pembatalan)$/ };
const reasons = ['Stok sudah habis', 'Apotek tutup lebih awal', 'Foto tidak sesuai pesanan'];

careless('a shop keeper who answers orders, home care and complaints beside a colleague', {
  saves: /Order|pembatalan|Pembatalan|komplainT|terima3|cancel-order/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    /** Each order with the status that it waits in, and what he has answered so far: "yes", or the reason of a refusal. */
    const asked = new Map<string, Question & { at: number; rings: boolean; answers: string[] }>();
    let no = '';
    /** He waits for it to ring; else he works in the list. */
    let atHome = false;
    const statusOf = (key: string) => orderOf(books, key).status!;
    const waits = (key: string) => statusOf(key) === asked.get(key)!.at;

    const ask = (question: Question, quiet: boolean) => {
      const key = `PSR-${asked.size + 1}`;
      office.do('incoming-order', { a: '101', key, quiet, ...question.order });
      for (const step of question.steps ?? []) take(office, '101', key, step, step === 'complain' ? { complaint: 'Sobek' } : {});
      asked.set(key, { ...question, at: statusOf(key), rings: !quiet && !question.steps, answers: [] });
      note(`${key}: ${captions[statusOf(key)]}`);
      return key;
    };
    network.meanwhile = () => {
      if (!network.troubled) return;
      if (luck.chance(0.01)) ask(questions[luck.upTo(3)]!, false);
      if (!waits(no) || !luck.chance(0.01)) return;
      take(office, '101', no, asked.get(no)!.colleague, {}, 2);
      note('a colleague answers');
    };

    /** The order that rings. */
    const inSight = () => phone.texts[phone.texts.findIndex((text) => text === 'No. Faktur Ravika') + 1];
    const answer = async (rings: boolean) => {
      const key = rings ? inSight()! : no;
      const yes = luck.chance(0.5);
      const reason = luck.pick(reasons);
      asked.get(key)!.answers.push(yes ? 'yes' : reason);
      await phone.press(yes ? buttons.yes : buttons.no, luck.chance(0.1) ? 2 : 1);
      for (let question = 0; question < 3; question++) {
        await phone.pass(500);
        await phone.type('Alasan', reason);
        if (phone.reads('Konfirmasi Terima Komplain')) await phone.press('Terima');
        else if (!(await phone.press(/^(saya setuju|iya|ya|kirim)$/i))) {
          // a window that has just opened took no tap
          if (!question) return;
          break;
        }
      }
      await phone.until(() => phone.reads(/^ok$/i) || (!phone.reads('Loading...') && !(rings && inSight() === key)), 100_000);
      note(`reads ${phone.texts.slice(0, 6).join(' | ')}`);
      if (rings && !phone.reads(/^ok$/i) && inSight() !== key && waits(key)) wrong('lost', `${key} no longer rings, but waits`);
    };

    await phone.signIn('budi');
    return {
      begin() {
        atHome = luck.chance(0.5);
        phone.isOpen = false;
        no = ask(atHome ? questions[luck.upTo(3)]! : luck.pick(questions), !atHome);
      },
      open: () => phone.open(atHome ? 'screenDashboard' : 'menuTransPasien'),
      async act() {
        for (const [key, { rings }] of asked) {
          if (rings && waits(key) && !realtime(office).get(`tra_penjualan_pasro/101/${key}`))
            wrong('lost', `${key} waits, but no phone rings`);
        }
        if (await phone.press(/^(ok|coba lagi)$/i)) return false;
        if (phone.reads(/^(Tidak ada data yang|Data tidak) ditemukan$/)) await phone.pull();
        const rings = phone.reads('No. Telp');
        if (atHome && !rings) {
          atHome = await phone.until(() => phone.reads('No. Telp'), 40_000);
          if (!atHome) await phone.open('menuTransPasien');
          return false;
        }
        const told = phone.texts.find((text) => text.startsWith('Status '))?.slice(7);
        if (rings || told || phone.reads('Komplain')) {
          if (told && told !== captions[asked.get(no)!.at]) {
            if (told !== captions[statusOf(no)]) wrong('misreported', `reads ${told}, is ${captions[statusOf(no)]}`);
            return true;
          }
          if (phone.reads(buttons.yes)) await answer(rings);
          else await phone.press(phone.reads('Komplain') ? 'Kembali' : 'Lihat Komplain');
        } else if (!(await phone.press(no))) await phone.type('Cari No. Faktur, Pasien atau Nama Obat', no.toLowerCase());
        await phone.pass(2000);
        return false;
      },
      check() {
        for (const [key, { steps = [], yes, answers }] of asked) {
          const paper = orderOf(books, key);
          const [first, second] = paper.log!.slice(steps.length + 1);
          if (second) wrong('doubled', `${key} was answered twice`);
          if (first?.uid !== 1) continue;
          const { refusal, cancelling } = storeOrder(paper);
          const is = first.status === yes ? 'yes' : refusal || cancelling;
          if (!answers.some((one) => one === is || (!is && one !== 'yes'))) {
            wrong('misreported', `${key} was answered with ${is}, not with ${answers.join(' or ')}`);
          }
        }
      },
    };
  },
});
