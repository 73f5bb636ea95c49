import { useEffect, useRef } from 'react';

import { usePrinter } from '#/core/printing/usePrinter';
import { ProgressDialog } from '#/core/ui/Progress';
import { printQris } from '#/payment/print/qris';
import type { useWaitingQris } from '#/payment/qris/useWaitingQris';
import { useLateCodes } from '#/payment/useLateCodes';

import { type QrisCodeHandle, QrisCodeModal } from './QrisCodeModal';

/** A window with the code that a customer is to scan; it prints and cancels the code, and goes once that is paid. */
export const QrisWindow = ({ code, batalPembayaranQris, cancelling, close }: ReturnType<typeof useWaitingQris>) => {
  const { cetak, printerWindow } = usePrinter();
  const modal = useRef<QrisCodeHandle>(null);
  const shown = useRef(code);
  useEffect(() => {
    shown.current = code;
    if (code) modal.current?.setQrString(code.qr_string);
    modal.current?.setModalVisible(code !== undefined);
    return () => void (shown.current = undefined);
  }, [code]);
  const print = (base64QRCODE: string) => {
    const pjnofaktur = code?.pjnofaktur;
    if (!pjnofaktur) return;
    void cetak(() => {
      // the customer may have paid while the cashier was asked for the printer: the receipt is in sight, and "Ya" means that
      if (shown.current?.pjnofaktur !== pjnofaktur) throw new Error(`Kode QRIS faktur ${pjnofaktur} tidak aktif lagi.`);
      return printQris({ pjnofaktur, base64QRCODE });
    });
  };
  return (
    <>
      <QrisCodeModal
        ref={modal}
        onPressButton={batalPembayaranQris}
        onPressCetak={print}
        isBack2Close={close !== undefined}
        onClose={close}
      />
      {printerWindow}
      {code && <LateCodes />}
      <ProgressDialog visible={cancelling} message="Loading..." codes="now" />
    </>
  );
};

const LateCodes = () => {
  useLateCodes();
  return null;
};
