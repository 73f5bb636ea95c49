import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/alerts';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { useAction } from '#/core/ui/useAction';
import { useDialog } from '#/core/ui/useDialog';
import { bukaDiskon, kunciDiskon } from '#/sale/discountAccess';
import { DiscountUnlockDialog } from '#/sale/DiscountUnlockDialog';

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

  const colour = open ? 'white' : themeobject.materialgreen;
  return (
    <>
      <Pressable
        role="button"
        aria-label={open ? 'Kunci diskon' : 'Ubah diskon'}
        style={[styles.button, open && styles.open]}
        onPress={open ? askToLock : () => unlockDialog.show()}
      >
        <Icon name={open ? 'lock' : 'lock-open'} size={14} color={colour} />
        <Text style={[styles.text, { color: colour }]}>{open ? 'Kunci' : 'Ubah'}</Text>
      </Pressable>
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

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minWidth: 84,
    minHeight: look.touch,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: look.radius,
    borderColor: themeobject.materialgreen,
    backgroundColor: 'white',
  },
  open: { backgroundColor: themeobject.materialgreen },
  text: { fontSize: 14, fontWeight: 'bold' },
});
