import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Pressable, Text } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { connectPrinter, isBluetoothOn, scanPrinters, sendToPrinter, switchBluetoothOff, switchBluetoothOn } from '#/core/device/printer';
import { line } from '#/core/printing/commands';
import { usePrinter } from '#/core/printing/usePrinter';
import { useShiftPrinter } from '#/payment/shift/useShiftPrinter';

jest.mock('#/core/device/printer', () =>
  Object.fromEntries(
    ['isBluetoothOn', 'switchBluetoothOn', 'switchBluetoothOff', 'scanPrinters', 'connectPrinter', 'sendToPrinter'].map((name) => [
      name,
      jest.fn(),
    ]),
  ),
);
jest.mock('#/core/device/links', () => ({}));
jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));

const till = { name: 'RPP02N', address: '66:32' };
const alert = jest.mocked(systemAlert);
const answer = (text: string) =>
  act(async () =>
    alert.mock.calls
      .at(-1)?.[2]
      ?.find((button) => button.text === text)
      ?.onPress?.(),
  );
const remembered = () => Promise.all([AsyncStorage.getItem('print_address'), AsyncStorage.getItem('print_name')]);

beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  await AsyncStorage.clear();
  jest.mocked(isBluetoothOn).mockResolvedValue(true);
  jest.mocked(switchBluetoothOn).mockResolvedValue([till]);
  jest.mocked(connectPrinter).mockResolvedValue(till.name);
  jest.mocked(sendToPrinter).mockResolvedValue();
  jest.mocked(scanPrinters).mockResolvedValue([]);
});

const Host = ({ use }: { use: typeof usePrinter }) => {
  const { cetak, printerWindow } = use();
  return (
    <>
      <Pressable onPress={() => void cetak(() => [line('Halo')])}>
        <Text>Cetak</Text>
      </Pressable>
      {printerWindow}
    </>
  );
};

const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

test('the first printout of a screen has its printer chosen, the next one asks at once', async () => {
  await AsyncStorage.setItem('print_address', 'another');
  render(<Host use={usePrinter} />);
  await press('Cetak');
  expect(await remembered()).toEqual([null, null]);
  await press('RPP02N');
  expect(alert).toHaveBeenLastCalledWith('Cetak', 'Cetak menggunakan RPP02N?', expect.anything());
  expect(await remembered()).toEqual(['66:32', 'RPP02N']);
  await answer('Ya');
  expect(sendToPrinter).toHaveBeenCalledTimes(1);

  act(() => jest.advanceTimersByTime(300));
  expect(screen.queryByText('Pilih Bluetooth Printer :')).toBeNull();
  await press('Cetak');
  expect(screen.queryByText('Pilih Bluetooth Printer :')).toBeNull();
  jest.mocked(sendToPrinter).mockRejectedValue(new Error('kertas habis'));
  await answer('Ya');
  expect(alert).toHaveBeenLastCalledWith('Proses gagal"kertas habis"');
});

test('a printer that does not answer is tried again, or another one chosen', async () => {
  jest.mocked(connectPrinter).mockRejectedValueOnce(new Error('off'));
  render(<Host use={usePrinter} />);
  await press('Cetak');
  await press('RPP02N');
  expect(alert.mock.calls.at(-1)?.[0]).toBe('Gagal terhubung ke device ');
  await answer('Ya');
  expect(alert.mock.calls.at(-1)?.[1]).toBe('Cetak menggunakan RPP02N?');
});

test('the shift prints on the remembered printer without a choice', async () => {
  await AsyncStorage.multiSet([
    ['print_address', '66:32'],
    ['print_name', 'RPP02N'],
  ]);
  render(<Host use={useShiftPrinter} />);
  await act(async () => {});
  await press('Cetak');
  expect(screen.queryByText('Paired:')).toBeNull();
  expect(connectPrinter).toHaveBeenCalledWith('66:32');
  await answer('Ya');
  expect(sendToPrinter).toHaveBeenCalledWith('66:32', expect.anything());
});

test('with Bluetooth off the shift forgets its printer and lists the paired ones', async () => {
  await AsyncStorage.multiSet([
    ['print_address', 'gone'],
    ['print_name', 'Lama'],
  ]);
  jest.mocked(isBluetoothOn).mockResolvedValue(false);
  render(<Host use={useShiftPrinter} />);
  await act(async () => {});
  await press('Cetak');
  expect(await remembered()).toEqual([null, null]);
  jest.mocked(connectPrinter).mockRejectedValueOnce(new Error('off'));
  await press('RPP02N');
  expect(alert.mock.calls.at(-1)?.[0]).toBe('Gagal terhubung ke device RPP02N');
  await answer('Ya');
  expect(switchBluetoothOff).toHaveBeenCalled();
});
