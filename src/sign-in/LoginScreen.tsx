import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useBackHandler } from '#/core/device/backButton';
import { openLink } from '#/core/device/links';
import { pushId } from '#/core/device/push';
import { advice } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import type { ScreenProps } from '#/core/navigation/types';
import { STATUS_ADD_ACCOUNT } from '#/core/session/addAccount';
import { readSession } from '#/core/session/session';
import { themeobject } from '#/core/stage/theme';
import { Button } from '#/core/ui/Button';
import type { ModalWrapperHandle } from '#/core/ui/dialog/ModalWrapper';
import { font } from '#/core/ui/look';
import { snackHide } from '#/core/ui/toast';
import { mutatReqDemo } from '#/sign-in/documents';
import { DomainField, domainOf } from '#/sign-in/DomainField';
import { InfoCards } from '#/sign-in/InfoCards';
import { agree, type LoginKind, signIn } from '#/sign-in/login';
import { useLoginTemplate } from '#/sign-in/loginTemplate';
import { SignInCard, SignInFrame } from '#/sign-in/SignInFrame';
import { SubmitButton } from '#/sign-in/SubmitButton';
import { TermsModal } from '#/sign-in/TermsModal';
import { useStartPermissions } from '#/sign-in/useStartPermissions';

import { IconField } from './IconField';

type Params = {
  type: LoginKind;
  /** The account kind's name. */
  title: string;
  /** Marks that the screen adds a further account. */
  domain?: string;
  /** Who has to sign in again. */
  account?: { domain: string; username: string };
};

/** How the push service calls this phone, as far as anybody knows. */
const phoneId = async () => (await pushId().catch(() => '')) || (await readSession('deviceid')).deviceid;

export const LoginScreen = ({ navigation, route }: ScreenProps<Params>) => {
  const { type = 'zulogin', title = '', domain: marker, account } = route.params ?? {};
  const isDctrMandiri = type === 'zuLoginDctr';
  const client = useApolloClient();
  const template = useLoginTemplate(isDctrMandiri);
  const [tt, setDomain] = useState(isDctrMandiri ? 'dokter' : (account?.domain ?? ''));
  const [username, setUsername] = useState(account?.username ?? '');
  const [password, setPassword] = useState('');
  const usernameField = useRef<TextInput>(null);
  const passwordField = useRef<TextInput>(null);
  const terms = useRef<ModalWrapperHandle>(null);
  useStartPermissions();

  const goBack = () => {
    if (marker && marker !== 'dokter') navigation.replace('roleScreen', { domain: marker });
    else if (account || STATUS_ADD_ACCOUNT()) navigation.goBack();
    else navigation.replace('roleScreen');
  };
  useBackHandler(() => {
    goBack();
    return true;
  });

  const isOpen = useIsOpen();

  const startOver = () => navigation.replace('AuthLoading');
  const [onlineLogin, statussubmit] = useAction(async () => {
    const typed = { domain: domainOf(tt), username: username.trim(), password, deviceid: await phoneId() };
    const next = await signIn(client, type, title === 'PBF', typed, isOpen);
    // why the try before failed
    if (next) snackHide();
    if (next === 'home') startOver();
    if (next === 'terms') terms.current?.show();
  });
  const accept = async () => {
    // not kept, they come again with the next login
    await agree().catch((error: Error) => console.log('agreement:', error.message));
    startOver();
  };

  const [handleReqdemo] = useAction(async () => {
    if (isDctrMandiri) return navigation.navigate('registerDokterPribadiScreen');
    try {
      const { data } = await client.mutate({ mutation: mutatReqDemo, fetchPolicy: 'no-cache' });
      const link = data?.Requestdemolink?.reqdemouri;
      if (!link) throw new Error('no link in the answer');
      await openLink(link).catch((error: Error) => console.log('demo:', error.message));
    } catch {
      systemAlert('Gagal mengakses data link request demo', `MMM012 - Gagal mengambil data! ${advice}`);
    }
  });

  return (
    <>
      <SignInFrame navigation={navigation} title={`${themeobject.labelthemeupall} ${title}`} onBack={goBack}>
        <SignInCard>
          {!isDctrMandiri && <DomainField value={tt} onChangeText={setDomain} next={usernameField} />}
          <IconField
            ref={usernameField}
            icon="user"
            placeholder="Username"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="username"
            next={passwordField}
            value={username}
            onChangeText={setUsername}
          />
          <IconField
            ref={passwordField}
            icon="lock"
            placeholder="Password"
            password
            autoCapitalize="none"
            autoComplete="current-password"
            value={password}
            onChangeText={setPassword}
            onSubmitEditing={onlineLogin}
          />
          <Button
            kind="quiet"
            place="row"
            text="Lupa Password?"
            style={styles.forgot}
            onPress={() => navigation.navigate('forgotpasswordScreen', { domain: tt, isDctrMandiri })}
          />
          <SubmitButton text="LOGIN" busy={statussubmit} onPress={onlineLogin} />
          <Text style={styles.caption}>{template.caption}</Text>
          <Button large text={template.label} textColor={themeobject.accent} style={styles.registration} onPress={handleReqdemo} />
        </SignInCard>
        {!isDctrMandiri && <InfoCards button={template.infoButton} />}
      </SignInFrame>
      <TermsModal ref={terms} onAgree={accept} />
    </>
  );
};

const styles = StyleSheet.create({
  forgot: { alignSelf: 'flex-end', marginBottom: 8 },
  caption: { ...font.body, marginTop: 20, marginBottom: 8, textAlign: 'center' },
  registration: { borderColor: themeobject.accent },
});
