import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { StyleSheet } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/dialog/alerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { look } from '#/core/ui/look';

import { bukaDiskon, kunciDiskon } from './discountAccess';
import { DiscountUnlockDialog } from './DiscountUnlockDialog';

/** Stands beside a discount. Opens it with the password of a colleague who may give discounts, and locks it again. */
export const DiscountAccessButton = () => {
  const open = useAppSelector((state) => state.transaksipenjualanReducer.activeDiskon);
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const unlockDialog = useDialog<void>();
  const question = useRef<AlertYesNoHandle>(null);
  const warning = useRef<AlertOkHandle>(null);
  const warn = (message: string | undefined) => void (message && warning.current?.show({ message }));

  const [unlock, unlocking] = useAction(async (username: string, password: string) => {
    const trouble = await dispatch(bukaDiskon({ client, username, password }));
    if (trouble) warn(trouble);
    else unlockDialog.close();
  });
  const [lock] = useAction(async () => warn(await dispatch(kunciDiskon({ client }))));
  const askToLock = () => question.current?.show({ message: 'Apakah anda yakin akan mengunci diskon?' }, () => void lock());

  return (
    <>
      <Button
        place="row"
        kind="go"
        icon={open ? 'lock' : 'lock-open'}
        text={open ? 'Kunci' : 'Ubah'}
        label={open ? 'Kunci diskon' : 'Ubah diskon'}
        textColor={open ? undefined : look.go}
        style={!open && styles.locked}
        onPress={open ? askToLock : () => unlockDialog.show()}
      />
      <DiscountUnlockDialog
        phase={unlockDialog.phase}
        busy={unlocking}
        onOpen={(username, password) => void unlock(username, password)}
        onCancel={() => unlockDialog.close(() => warn('Batal mengubah diskon!'))}
      />
      <AlertYesNoV2 ref={question} />
      <AlertOkV2 ref={warning} />
    </>
  );
};

const styles = StyleSheet.create({ locked: { backgroundColor: look.white } });
