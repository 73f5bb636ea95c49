const digits = ['', 'Satu', 'Dua', 'Tiga', 'Empat', 'Lima', 'Enam', 'Tujuh', 'Delapan', 'Sembilan'];
const scales = ['', 'Ribu', 'Juta', 'Milyar', 'Triliun'];

function below1000(number: number): string[] {
  const hundreds = Math.floor(number / 100);
  const tens = Math.floor((number % 100) / 10);
  const ones = number % 10;
  const words = hundreds > 1 ? [digits[hundreds]!, 'Ratus'] : hundreds ? ['Seratus'] : [];
  if (tens === 1) return [...words, ...(ones > 1 ? [digits[ones]!, 'Belas'] : [ones ? 'Sebelas' : 'Sepuluh'])];
  return [...words, ...(tens ? [digits[tens]!, 'Puluh'] : []), ...(ones ? [digits[ones]!] : [])];
}

/** An amount, given as its digits, in Indonesian words: "21000" is Dua Puluh Satu Ribu Rupiah. */
export function nominalTerbilang(amount: string): string {
  if (amount.length > 15) return 'Diluar Batas Rupiah';
  const whole = /\d+/.exec(amount)?.[0] ?? '';
  const words = scales.flatMap((scale, index) => {
    const group = Number(whole.slice(Math.max(0, whole.length - 3 * index - 3), Math.max(0, whole.length - 3 * index)));
    if (!group) return [];
    return [group === 1 && scale === 'Ribu' ? 'Seribu' : [...below1000(group), scale].join(' ').trim()];
  });
  return `${words.reverse().join(' ')} Rupiah`;
}
