import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { Image, Pressable, StyleSheet, useWindowDimensions } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useAction } from '#/core/hooks/useAction';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { Navigation } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { branch } from '#/core/stage/branch';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';
import { isWhiteListed } from '#/dashboards/account/whiteList';
import { mMenuDashboardInfoSeting, mSetLogMetadata } from '#/dashboards/home/documents';
import { FloatingButtons } from '#/dashboards/home/FloatingButtons';
import type { User } from '#/dashboards/useUser';
import updatePicture from '#img/updateimg.jpg';

import { getMetaData } from './deviceLog';
import { InfoPopupModal } from './InfoPopupModal';
import { PopUpInformasiSetting } from './PopUpInformasiSetting';
import { type InfoPopUp, useNotices } from './useNotices';

const appInStore = 'market://details?id=com.ravika.apotek';
const pictureOf = ({ imgambar }: InfoPopUp) => ({ uri: `${branch.serverApp}foto/mob-foto/${encodeURIComponent(imgambar ?? '')}` });

/** What lies over the home: messages of the back office, and the floating buttons. */
export const HomeNotices = ({ navigation, user, hidden }: { navigation: Navigation; user: User; hidden: boolean }) => {
  const { popup, closePopup, banner, update, closeUpdate } = useNotices(navigation, user.app_jenis);
  const { whiteList, settings, onPressInfoSetting, isAsking } = useOutletInfo(navigation, user);
  const { width } = useWindowDimensions();
  const wide = Math.min(width - 110, 500);
  return (
    <>
      {!hidden && (
        <FloatingButtons {...{ navigation, user, whiteList, isAsking }} onInfo={() => void onPressInfoSetting()}>
          {banner && (
            <Pressable
              role="button"
              aria-label={banner.imjudul || 'Promo'}
              style={[styles.banner, { width: wide, height: wide / 3 }]}
              disabled={!banner.imurl}
              onPress={() => void openExternalBrowser(banner.imurl ?? '')}
            >
              <Image source={pictureOf(banner)} resizeMode="cover" style={StyleSheet.absoluteFill} />
            </Pressable>
          )}
        </FloatingButtons>
      )}
      <PopUpInformasiSetting dialog={settings} />
      {popup && (
        <InfoPopupModal
          key={popup.imid}
          title={popup.imjudul ?? ''}
          deskripsi={popup.imketerangan ?? ''}
          image={pictureOf(popup)}
          captTombol={popup.imtombol ?? ''}
          // without a link there is only the message
          onPressButton={() => (popup.imurl ? void openExternalBrowser(popup.imurl) : closePopup())}
          onClose={closePopup}
        />
      )}
      {update && (
        <InfoPopupModal
          title={update.type}
          deskripsi={update.message}
          image={updatePicture}
          captTombol="UPDATE"
          largeImage
          onPressButton={() => void openExternalBrowser(appInStore)}
          onClose={update.level === 'force' ? undefined : closeUpdate}
        />
      )}
    </>
  );
};

/** What the back office has set for the outlet; it is told on what the app runs. */
function useOutletInfo(navigation: Navigation, { appid, reg, domain }: User) {
  const client = useApolloClient();
  const whiteList = useLoaded(domain, (of) => isWhiteListed(client, of)) ?? false;
  const settings = useDialog<readonly string[]>(200);
  useEffect(() => {
    getMetaData()
      .then((input) => client.mutate({ mutation: mSetLogMetadata, variables: { input }, fetchPolicy: 'no-cache' }))
      .catch((error: Error) => console.log('device log:', error.message));
  }, [client]);

  const [onPressInfoSetting, isAsking] = useAction(async () => {
    const variables = { a: appid, r: reg };
    const asked = client.mutate({ mutation: mMenuDashboardInfoSeting, variables, fetchPolicy: 'no-cache' });
    const answer = await answerOf(asked, 'mainMenuDashboardInfoSeting');
    if (!navigation.isFocused()) return undefined;
    const lines = answer.kind === 'done' ? answer.data.infoSeting : undefined;
    if (lines) return settings.show(lines.filter((line) => line !== null));
    systemAlert(
      '',
      'Gagal mengambil informasi!\n\nSilakan tekan OK untuk mengulangi proses.',
      [{ text: 'Tidak' }, { text: 'Ok', onPress: () => void onPressInfoSetting() }],
      { cancelable: true },
    );
  });
  return { whiteList, settings, onPressInfoSetting, isAsking };
}

const styles = StyleSheet.create({
  banner: { borderRadius: look.cardRadius, overflow: 'hidden' },
});
