/*
 * Leads through three pages that fill one form, and sends it from the last. The form is held here
 * and not in the pages, so the values outlast a change of page. The step to the next page checks
 * nothing; `submit` trims, asks `complaint` for the first fault and only then calls `register`,
 * which gives 'registered', a text to warn with, or nothing once it has shown its own toast.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { ProgressDialog } from '#/core/ui/Progress';
import { SignInCard, SignInFrame } from '#/sign-in/SignInFrame';

import { AccountPage } from './AccountPage';
import { complaint, emptyForm } from './application';
import { LicencePage } from './LicencePage';
import { PersonalPage } from './PersonalPage';
import { register } from './register';

/**
 * The order of the steps. `page` counts from 1, so page 1 is `pages[0]`; the test `page < 3` below
 * has to change along with the length of this list.
 */
const pages = [PersonalPage, AccountPage, LicencePage];

/** A doctor with a practice of their own applies for an account; somebody activates it in the back office. */
export const DokRegisterScreen = ({ navigation }: ScreenProps) => {
  const [form, setForm] = useState(emptyForm);
  const [page, setPage] = useState(1);
  const { warn, alerts } = useAlerts();
  const [send, loading] = useAction(register);
  const Page = pages[page - 1]!;

  // Serves the button, the frame and the phone's back button alike: from page 3 to page 2, but
  // from page 1 off the screen.
  const back = () => (page > 1 ? setPage(page - 1) : navigation.goBack());
  // True marks the press as handled, so that it does not also trigger the default way back.
  useBackHandler(() => {
    back();
    return true;
  });
  const submit = async () => {
    // a keyboard leaves a blank after a word that it has completed
    const filled = { ...form, email: form.email.trim(), username: form.username.trim() };
    // Checks the same trimmed copy that is sent: 'dr ' counts as two characters and is turned
    // down, though the form itself still holds three.
    const wrong = complaint(filled);
    if (wrong) return warn(wrong);
    const outcome = await send(filled);
    if (outcome === 'registered') navigation.goBack();
    else if (outcome) warn(outcome.change);
  };

  const buttons = (
    <View style={styles.buttons}>
      {page > 1 && <Button text="Kembali" icon="arrow-left" style={styles.button} onPress={back} />}
      {page < 3 ? (
        <Button text="Lanjut" icon="arrow-right" style={[styles.button, styles.iconLast]} onPress={() => setPage(page + 1)} />
      ) : (
        <Button kind="go" text="Daftar" icon="check" style={styles.button} onPress={submit} />
      )}
    </View>
  );
  return (
    <>
      {/* each page starts at its top */}
      <SignInFrame key={page} navigation={navigation} title="Registrasi Dokter" onBack={back} footer={buttons}>
        <SignInCard>
          <View style={styles.form}>
            <Page form={form} change={(part) => setForm((now) => ({ ...now, ...part }))} />
          </View>
        </SignInCard>
      </SignInFrame>
      <ProgressDialog visible={loading} message="Loading..." />
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({
  form: { gap: 12 },
  buttons: {
    width: '100%',
    maxWidth: 520,
    alignSelf: 'center',
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 20,
  },
  button: { flexGrow: 1, flexBasis: 0 },
  iconLast: { flexDirection: 'row-reverse' },
});
