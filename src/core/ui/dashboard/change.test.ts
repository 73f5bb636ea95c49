import { changeAsRead, changeOf, growth } from './change';

test.each([
  { before: 200, now: 150, icon: 'arrow-down', text: '25,00%' },
  { before: 0, now: 2_500_000, icon: 'arrow-up', text: '100,00%' },
  { before: 0, now: 0, icon: 'arrows-alt-h', text: '0,00%' },
  { before: 0, now: -500, icon: 'arrow-down', text: '100,00%' },
  { before: 80, now: 0, icon: 'arrow-down', text: '100,00%' },
  { before: -200, now: -100, icon: 'arrow-up', text: '50,00%' },
  { before: -100, now: -150, icon: 'arrow-down', text: '50,00%' },
])('from $before to $now: $icon $text', ({ before, now, icon, text }) => {
  expect(changeOf(growth(before, now))).toMatchObject({ icon, textLeft: text });
});

test('what reads 0,00% is no rise', () => {
  expect(changeAsRead(growth(400_000_000, 400_010_000))).toMatchObject({ icon: 'arrows-alt-h', textLeft: '0,00%' });
  expect(changeAsRead(growth(400_000_000, 400_030_000))).toMatchObject({ icon: 'arrow-up', textLeft: '0,01%' });
});
