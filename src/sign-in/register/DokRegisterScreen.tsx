import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { useAction } from '#/core/ui/useAction';
import { useAlerts } from '#/core/ui/useAlerts';
import { SignInCard, SignInFrame } from '#/sign-in/SignInFrame';

import { AccountPage } from './AccountPage';
import { complaint, emptyForm } from './application';
import { LicencePage } from './LicencePage';
import { PersonalPage } from './PersonalPage';
import { register } from './register';

const pages = [PersonalPage, AccountPage, LicencePage];

/** A doctor with a practice of their own applies for an account; somebody activates it in the back office. */
export const DokRegisterScreen = ({ navigation }: ScreenProps) => {
  const [form, setForm] = useState(emptyForm);
  const [page, setPage] = useState(1);
  const { warn, alerts } = useAlerts();
  const [send, loading] = useAction(register);
  const Page = pages[page - 1]!;

  const back = () => (page > 1 ? setPage(page - 1) : navigation.goBack());
  useBackHandler(() => {
    back();
    return true;
  });
  const submit = async () => {
    const wrong = complaint(form);
    if (wrong) return warn(wrong);
    const outcome = await send(form);
    if (outcome === 'registered') navigation.goBack();
    else if (outcome) warn(outcome.change);
  };

  const buttons = (
    <View style={styles.buttons}>
      {page > 1 ? <PageButton text="Kembali" icon="arrow-left" onPress={back} /> : <View />}
      {page < 3 ? (
        <PageButton text="Lanjut" icon="arrow-right" iconLast onPress={() => setPage(page + 1)} />
      ) : (
        <PageButton text="Daftar" icon="check" filled onPress={submit} />
      )}
    </View>
  );
  return (
    <>
      {/* each page starts at its top */}
      <SignInFrame key={page} navigation={navigation} title="Registrasi Dokter" onBack={back} footer={buttons}>
        <SignInCard>
          <Page form={form} change={(part) => setForm((now) => ({ ...now, ...part }))} />
        </SignInCard>
      </SignInFrame>
      <ProgressDialog visible={loading} message="Loading..." />
      {alerts}
    </>
  );
};

type ButtonProps = { text: string; icon: string; iconLast?: boolean; filled?: boolean; onPress: () => void };

const PageButton = ({ text, icon, iconLast, filled, onPress }: ButtonProps) => {
  const color = filled ? 'white' : themeobject.statusbar;
  return (
    <Pressable
      role="button"
      android_ripple={{ color: look.line }}
      style={[styles.button, iconLast && styles.iconLast, filled && styles.filled]}
      onPress={onPress}
    >
      <Icon name={icon} size={15} color={color} />
      <Text style={[styles.buttonText, { color }]}>{text}</Text>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  buttons: {
    width: '100%',
    maxWidth: 520,
    alignSelf: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
  },
  button: {
    minWidth: 130,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    borderWidth: 1,
    borderRadius: look.radius,
    borderColor: themeobject.main,
    backgroundColor: 'white',
    overflow: 'hidden',
  },
  iconLast: { flexDirection: 'row-reverse' },
  filled: { backgroundColor: themeobject.main },
  buttonText: { fontSize: 16, fontWeight: 'bold' },
});
