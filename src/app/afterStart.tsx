import type { ComponentType } from 'react';

import { PrintedPaper } from '#/core/device/PrintedPaper';
import { GraphScope } from '#/core/server/GraphScope';
import { signInRoutes as signIn } from '#/sign-in/routes';
import { SessionWatcher } from '#/sign-in/SessionWatcher';

import { HomeDokterRoutes, HomeRoutes } from './HomeRoutes';

// All that the first two screens don't need, in one piece. It loads once they are drawn.

export { signInToCloud } from '#/core/cloud/serviceAccount';

const signingIn = (load: () => ComponentType) =>
  function SigningIn(props: object) {
    const Screen = load();
    return (
      <GraphScope>
        <Screen {...props} />
      </GraphScope>
    );
  };

const home = (Routes: ComponentType) =>
  function Home() {
    return (
      <GraphScope>
        <SessionWatcher>
          <Routes />
        </SessionWatcher>
        <PrintedPaper />
      </GraphScope>
    );
  };

export const screens = {
  loginScreen: signingIn(signIn.loginScreen),
  registerDokterPribadiScreen: signingIn(signIn.registerDokterPribadiScreen),
  forgotpasswordScreen: signingIn(signIn.forgotpasswordScreen),
  Home: home(HomeRoutes),
  HomeDokter: home(HomeDokterRoutes),
};
