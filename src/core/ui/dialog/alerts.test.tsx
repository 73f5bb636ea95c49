import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { createRef, Fragment } from 'react';
import { Modal, Text } from 'react-native';

import { snackSuccess, ToastHost } from '#/core/ui/toast';

import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2, ConfirmDialog } from './alerts';
import { ModalWrapper, type ModalWrapperHandle } from './ModalWrapper';
import { type Alerts, useAlerts } from './useAlerts';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const backdrop = () => screen.getByTestId('backdrop', { includeHiddenElements: true });

/** Shows a question whose answers are noted down. */
function ask(options: Parameters<AlertYesNoHandle['show']>[0]) {
  const alert = createRef<AlertYesNoHandle>();
  const answers: string[] = [];
  render(<AlertYesNoV2 ref={alert} />);
  const show = (name = '') =>
    act(() =>
      alert.current!.show(
        options,
        () => answers.push(`${name}yes`),
        () => answers.push(`${name}no`),
      ),
    );
  show();
  return { alert: alert.current!, answers, show };
}

test('the answer to a question counts once, after the question has left the screen', () => {
  const { answers } = ask({ message: 'Hapus obat ini?' });
  expect(screen.getByText('Peringatan')).toBeOnTheScreen();
  const yes = screen.getByRole('button', { name: 'Ya' });
  fireEvent.press(yes);
  fireEvent.press(yes);
  pass(99);
  expect(answers).toEqual([]);
  pass(1);
  expect(answers).toEqual(['yes']);
  expect(screen.queryByRole('button')).toBeNull();
  pass(1000);
  expect(answers).toEqual(['yes']);
});

test('what was said before a window opened stays below it, and what is said in it stands there', () => {
  const shown = (open: boolean) => (
    <>
      <ToastHost />
      <ConfirmDialog isVisible={open} title="Order" message="" />
    </>
  );
  const { rerender } = render(shown(false));
  const inWindow = (text: string) => within(screen.UNSAFE_getByType(Modal)).queryByText(text);
  act(() => snackSuccess('Tersimpan', { lasting: true }));
  rerender(shown(true));
  pass(500);
  expect(screen.getByText('Tersimpan')).toBeOnTheScreen();
  expect(inWindow('Tersimpan')).toBeNull();
  act(() => snackSuccess('Diterima'));
  expect(inWindow('Diterima')).toBeOnTheScreen();
});

test('a tap beside a question means no, unless only its buttons may close it', () => {
  const { answers } = ask({ message: 'Hapus?' });
  // the end of a double tap on what opened the question, or on the phone's own button
  fireEvent.press(backdrop());
  fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
  pass(300);
  expect(answers).toEqual([]);
  fireEvent.press(backdrop());
  pass(100);
  expect(answers).toEqual(['no']);

  const strict = ask({ message: 'Hapus?', setCanceledOnTouchOutside: false });
  pass(300);
  fireEvent.press(backdrop());
  pass(1000);
  expect(screen.getByText('Hapus?')).toBeOnTheScreen();
  expect(strict.answers).toEqual([]);
});

test('a second question takes the place of an open one, and waits for a closing one', () => {
  const { answers, show } = ask({ message: 'Simpan?' });
  show('second ');
  fireEvent.press(screen.getByText('Ya'));
  show('third ');
  pass(100);
  expect(answers).toEqual(['second yes']);
  fireEvent.press(screen.getByText('Tidak'));
  pass(100);
  expect(answers).toEqual(['second yes', 'third no']);
});

test('closing runs what it is given, also right after opening, and nothing on a hidden alert', () => {
  const { alert, answers } = ask({ message: 'Simpan?' });
  const after = jest.fn();
  act(() => alert.close(after));
  pass(100);
  act(() => alert.close(after));
  pass(100);
  expect(after).toHaveBeenCalledTimes(1);
  act(() => {
    alert.show({ message: 'Simpan?' });
    alert.close(after);
  });
  pass(100);
  expect(after).toHaveBeenCalledTimes(2);
  expect(answers).toEqual([]);
});

test('after OK comes the third argument, never the second', () => {
  const alert = createRef<AlertOkHandle>();
  const [confirmed, closed] = [jest.fn(), jest.fn()];
  render(<AlertOkV2 ref={alert} />);
  act(() => alert.current!.show({ message: 'Tersimpan' }, confirmed, closed));
  fireEvent.press(screen.getByRole('button', { name: 'OK' }));
  pass(100);
  expect(closed).toHaveBeenCalledTimes(1);
  expect(confirmed).not.toHaveBeenCalled();
});

test("a screen's messages wait for each other, and whoever waits for one to be read always goes on", () => {
  let warn: Alerts['warn'] = () => undefined;
  const Screen = ({ name }: { name: string }) => {
    const { alerts, ...messages } = useAlerts();
    warn = messages.warn;
    return <Fragment key={name}>{alerts}</Fragment>;
  };
  render(<Screen name="loading" />);
  const read: string[] = [];
  const tell = (text: string) => act(() => warn(text, { after: () => read.push(text) }));
  const close = (text: string) => {
    expect(screen.getByText(text)).toBeOnTheScreen();
    fireEvent.press(screen.getByRole('button', { name: 'OK' }));
    pass(100);
  };
  for (const text of ['A habis', 'B habis', 'A habis']) tell(text);
  close('A habis');
  expect(read).toEqual(['A habis', 'A habis']);
  fireEvent.press(screen.getByRole('button', { name: 'OK' }));
  tell('B habis');
  pass(100);
  expect(read).toHaveLength(3);
  close('B habis');
  expect(read).toHaveLength(4);
  expect(screen.queryByRole('button')).toBeNull();

  // a screen that draws itself anew takes an open message away, not the next one
  tell('C habis');
  screen.rerender(<Screen name="loaded" />);
  tell('D habis');
  close('D habis');
});

test('a dialog held by its host tells when it has hidden', () => {
  const hidden = jest.fn();
  const dialog = (isVisible: boolean) => (
    <ConfirmDialog isVisible={isVisible} title="Keluar" message="Yakin?" showNegativeButton={false} onModalHide={hidden} />
  );
  render(dialog(true));
  expect(screen.getAllByRole('button')).toHaveLength(1);
  screen.rerender(dialog(false));
  pass(199);
  expect(hidden).not.toHaveBeenCalled();
  pass(1);
  expect(hidden).toHaveBeenCalledTimes(1);
});

test('a window hands itself to its host, draws the host as it is now, and leaves with it', () => {
  const picker = createRef<ModalWrapperHandle>();
  const wrapper = (name: string) => <ModalWrapper onRef={picker} content={() => <Text>{name}</Text>} />;
  render(wrapper('Gudang A'));
  expect(screen.queryByText('Gudang A')).toBeNull();
  act(() => picker.current!.show());
  screen.rerender(wrapper('Gudang B'));
  expect(screen.getByText('Gudang B')).toBeOnTheScreen();
  pass(300);
  fireEvent.press(backdrop());
  expect(picker.current!.getStatus()).toBe(false);
  pass(300);
  expect(screen.queryByText('Gudang B')).toBeNull();
  screen.unmount();
  expect(picker.current).toBeNull();
});
