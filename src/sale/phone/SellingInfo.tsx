import { useApolloClient } from '@apollo/client/react';
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { saveUsrLogV2 } from '#/core/server/activityLog';
import { themeobject } from '#/core/stage/theme';
import { useAppDispatch } from '#/core/store/hooks';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import type { Alerts } from '#/core/ui/useAlerts';
import { useShownDialog } from '#/core/ui/useDialog';
import { withLoadingPJ } from '#/sale/loading';
import { SellingInfoThirdParty } from '#/sale/prices';

type Captions = Record<'title' | 'description' | 'btnAccept' | 'btnDenied' | 'deniedDescription', string | null>;

const menu = { menu: 'Penjualan Obat', url: 'penjualan-obat' };

/** The server may tell the tenant of orders from outside platforms. It is asked when the till opens and when the device is turned. */
export const SellingInfo = ({ navigation, ask }: { navigation: Navigation; ask: Alerts['ask'] }) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const focused = useIsFocused();
  const { width } = useWindowDimensions();
  const [captions, setCaptions] = useState<Captions | null>(null);
  const [isVisible, setVisible] = useState(false);
  useEffect(() => {
    let current = true;
    void dispatch(withLoadingPJ(() => SellingInfoThirdParty({ client }))).then((answer) => {
      if (!current) return;
      setCaptions((answer && answer.captions) || null);
      setVisible(answer !== false && answer.status === 1);
    });
    return () => {
      current = false;
    };
  }, [dispatch, client, width]);

  const { phase } = useShownDialog(isVisible && focused && captions !== null, 200);
  const deny = () =>
    ask({ title: 'Peringatan', message: captions?.deniedDescription ?? '' }, () => {
      setVisible(false);
      void saveUsrLogV2({ keterangan: 'Mengabaikan Order Baru Penjualan Obat Online Dari Ravika Mobile.', ...menu });
    });
  const accept = async () => {
    setVisible(false);
    await saveUsrLogV2({ keterangan: 'Melakukan Konfirmasi Order Baru Penjualan Obat Online Dari Ravika Mobile.', ...menu });
    navigation.replace('menuTransPas');
  };
  return (
    <Popup phase={phase} label={captions?.title ?? ''} fadeIn={200} fadeOut={200}>
      <View style={styles.card}>
        <Text role="heading" style={styles.title}>
          {captions?.title || '-'}
        </Text>
        <Text style={styles.description}>{boldParts(captions?.description ?? '')}</Text>
        <View style={styles.buttons}>
          <Pressable role="button" style={[styles.button, styles.denied]} onPress={deny}>
            <Text style={[styles.buttonText, styles.deniedText]}>{captions?.btnDenied || '-'}</Text>
          </Pressable>
          <Pressable role="button" style={[styles.button, styles.accept]} onPress={() => void accept()}>
            <Text style={styles.buttonText}>{captions?.btnAccept || '-'}</Text>
          </Pressable>
        </View>
      </View>
    </Popup>
  );
};

/** What stands between <b> and </b> is bold. */
const boldParts = (text: string) =>
  text.split(/<b>(.*?)(?:<\/b>|$)/s).map((part, at) =>
    at % 2 ? (
      <Text key={at} style={styles.bold}>
        {part}
      </Text>
    ) : (
      part
    ),
  );

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '88%', maxWidth: 420, gap: 14, padding: 20, borderRadius: 12, backgroundColor: 'white' },
  title: { fontSize: 20, fontWeight: 'bold', textAlign: 'center', color: look.ink },
  description: { fontSize: 14, lineHeight: 21, textAlign: 'center', color: look.ink },
  bold: { fontWeight: 'bold' },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, marginTop: 6 },
  button: {
    flexGrow: 1,
    flexBasis: 0,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 8,
  },
  denied: { borderWidth: 1, borderColor: themeobject.materialred },
  accept: { backgroundColor: themeobject.materialgreen },
  buttonText: { fontSize: 15, fontWeight: 'bold', textAlign: 'center', color: 'white' },
  deniedText: { color: themeobject.materialred },
});
