import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { snackError } from '#/core/ui/toast';
import { mutatReset, mutatResetDokter } from '#/sign-in/documents';
import { DomainField, domainOf } from '#/sign-in/DomainField';
import { networkFailed } from '#/sign-in/login';
import { SignInCard, SignInFrame } from '#/sign-in/SignInFrame';
import { SubmitButton } from '#/sign-in/SubmitButton';

import { IconField } from './IconField';

/** Starts the reset of a password; the server tells how it goes on. */
export const ForgotPasswordScreen = ({ navigation, route }: ScreenProps<{ domain?: string; isDctrMandiri?: boolean }>) => {
  const { isDctrMandiri = false } = route.params ?? {};
  const [domain, setDomain] = useState(route.params?.domain ?? '');
  const [email, setEmail] = useState('');
  const emailField = useRef<TextInput>(null);
  const client = useApolloClient();
  const { warn, alerts } = useAlerts();
  const [accepted, setAccepted] = useState(false);
  useEffect(() => {
    if (!accepted) return undefined;
    const timer = setTimeout(() => navigation.goBack(), 5000);
    return () => clearTimeout(timer);
  }, [accepted, navigation]);

  const request = async () => {
    const options = { variables: { domain: domainOf(domain), email: email.trim() }, fetchPolicy: 'no-cache' } as const;
    if (isDctrMandiri) return (await client.mutate({ mutation: mutatResetDokter, ...options })).data?.zuRstUsrDctr;
    return (await client.mutate({ mutation: mutatReset, ...options })).data?.ravkresetuser;
  };
  const [reset, statussubmit] = useAction(async () => {
    const missing = [empty(domain) && 'domain', empty(email) && 'email'].filter(Boolean);
    if (missing.length) return warn(`Pastikan anda sudah mengisi ${missing.join(' dan ')}!`);
    const answer = await request().catch((error: Error) => console.log('password reset:', error.message));
    if (!answer) return snackError(networkFailed);
    const isAccepted = answer.gak === 0;
    const { title, message } = answer.errors?.[0] ?? {};
    warn(message || (isAccepted ? 'Permintaan reset password telah dikirim' : 'Gagal melakukakn reset'), { title: title || 'Peringatan' });
    if (isAccepted) setAccepted(true);
  });

  return (
    <>
      <SignInFrame navigation={navigation} title="Lupa Password">
        <SignInCard>
          {!isDctrMandiri && <DomainField value={domain} onChangeText={setDomain} next={emailField} />}
          <IconField
            ref={emailField}
            icon="user"
            placeholder="Email"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="email"
            inputMode="email"
            value={email}
            onChangeText={setEmail}
          />
          <SubmitButton text="RESET PASSWORD" busy={statussubmit} onPress={reset} />
        </SignInCard>
      </SignInFrame>
      {alerts}
    </>
  );
};
