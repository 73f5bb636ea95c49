import { readAmount } from '#/core/format/numbers';

type Text = string | null | undefined;
type Amount = string | number | null | undefined;
type Row = { urut?: number | null; aknama?: Text; akpos?: Text; kode2?: Text; akkode?: Text; mutasi?: Amount } | null;
type Profit = { mutasi?: Amount; aktipe?: Text } | null;

type Balance = {
  aktiva?: readonly Row[] | null;
  kewajibandanmodal?: readonly Row[] | null;
  datalaba?: readonly Profit[] | null;
  datalabacabang?: readonly Profit[] | null;
};

/** A line of the statement: a group's heading, an account, or the group's total. */
export type BalanceLine = { kind: 'heading' | 'account' | 'total'; name: string; amount: number };

const kinds = ['heading', 'account', 'total'] as const;

/** The lines of one side, and the sum of its group totals. `extra` is what the server has left for us to add to a line. */
function side(rows: readonly Row[], extra: (row: NonNullable<Row>, kind: BalanceLine['kind']) => number = () => 0) {
  const lines: BalanceLine[] = [];
  let total = 0;
  for (const row of rows) {
    const kind = kinds[row?.urut ?? -1];
    if (!row || !kind) continue;
    const amount = readAmount(row.mutasi);
    const name = kind === 'account' ? row.aknama : row.akpos;
    if (kind === 'total') total += amount;
    lines.push({ kind, name: `${kind === 'total' ? 'Total ' : ''}${name ?? ''}`, amount: amount + extra(row, kind) });
  }
  return { lines, total };
}

/** Both sides of a balance sheet. The profits, which the server gives apart, belong to the equity. */
export function balanceOf({ aktiva, kewajibandanmodal, datalaba, datalabacabang }: Balance) {
  const [own, branches] = [datalaba ?? [], datalabacabang ?? []];
  const isIncome = (row: Profit) => row?.aktipe === 'K';
  // the last of each kind counts
  const last = (income: boolean) => readAmount(own.filter((row) => row && isIncome(row) === income).at(-1)?.mutasi);
  const ownProfit = last(true) - last(false);
  const branchProfit = branches.reduce((sum, row) => sum + (isIncome(row) ? 1 : -1) * readAmount(row?.mutasi), 0);

  const equity = side(kewajibandanmodal ?? [], ({ akkode, aknama, kode2 }, kind) => {
    if (kind === 'total') return kode2 === '330' ? ownProfit + branchProfit : 0;
    if (kind === 'heading') return 0;
    if (Number(akkode) === 330001) return ownProfit;
    return aknama === 'Laba Distribusi Cabang' ? branchProfit : 0;
  });
  return { assets: side(aktiva ?? []), equity: { ...equity, total: equity.total + ownProfit + branchProfit } };
}
