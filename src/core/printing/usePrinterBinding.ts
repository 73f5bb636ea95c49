import { useRef, useState } from 'react';

import { connectPrinter, isBluetoothOn, switchBluetoothOff, switchBluetoothOn } from '#/core/device/printer';
import { forgetPrinter, type Printer, rememberPrinter } from '#/core/printing/printer';

type Binding = {
  /** Whether Bluetooth was on when it was last asked. */
  bleOpend: boolean;
  /** A list is being read, or a printer connected. */
  loading: boolean;
  pairedDevices: Printer[];
  /** The printer that this screen has connected last. */
  bound?: Printer;
};

/** Bluetooth, its paired devices, and the printer that belongs to one screen. Failures go on to the caller. */
export function usePrinterBinding() {
  const [state, setState] = useState<Binding>({ bleOpend: false, loading: false, pairedDevices: [] });
  const latest = useRef(state);
  const [actions] = useState(() => {
    const change = (patch: Partial<Binding>) => {
      latest.current = { ...latest.current, ...patch };
      setState(latest.current);
    };
    const busy = async <T>(step: () => Promise<T>): Promise<T> => {
      change({ loading: true });
      try {
        return await step();
      } finally {
        change({ loading: false });
      }
    };
    const now = () => latest.current;
    const bind = (bound: Printer | undefined) => change({ bound });
    const checkBluetooth = async () => {
      const bleOpend = await isBluetoothOn();
      change({ bleOpend });
      return bleOpend;
    };
    const forget = async () => {
      bind(undefined);
      await forgetPrinter();
    };
    /** Switches Bluetooth on, where it isn't, and lists the paired devices. */
    const listDevices = () =>
      busy(async () => {
        const pairedDevices = await switchBluetoothOn();
        change({ bleOpend: true, pairedDevices });
      });
    const switchOff = () =>
      busy(async () => {
        await switchBluetoothOff();
        change({ bleOpend: false, pairedDevices: [] });
      });
    /** Answers what the printer calls itself. */
    const connect = ({ name, address }: Printer) =>
      busy(async () => {
        const label = await connectPrinter(address);
        const bound = { address, name: name || address };
        bind(bound);
        await rememberPrinter(bound);
        return label || bound.name;
      });
    return { now, bind, busy, checkBluetooth, forget, listDevices, switchOff, connect };
  });
  return { ...state, ...actions };
}
