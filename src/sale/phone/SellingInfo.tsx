import { useApolloClient } from '@apollo/client/react';
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { saveUsrLogV2 } from '#/core/server/activityLog';
import { useAppDispatch } from '#/core/store/hooks';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, look } from '#/core/ui/look';
import { withLoadingPJ } from '#/sale/cart/loading';
import { SellingInfoThirdParty } from '#/sale/cart/prices';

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
  const accept = () => {
    // nobody waits for the log: by then the next customer might be served here
    void saveUsrLogV2({ keterangan: 'Melakukan Konfirmasi Order Baru Penjualan Obat Online Dari Ravika Mobile.', ...menu });
    navigation.replace('menuTransPas');
  };
  return (
    <Popup phase={phase} label={captions?.title ?? ''} fadeIn={200} fadeOut={200}>
      <DialogCard
        title={captions?.title || '-'}
        buttons={[
          { text: captions?.btnDenied || '-', kind: 'danger', onPress: deny },
          { text: captions?.btnAccept || '-', kind: 'go', onPress: accept },
        ]}
      >
        <Text style={styles.description}>{boldParts(captions?.description ?? '')}</Text>
      </DialogCard>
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
  description: { ...font.small, lineHeight: 21, textAlign: 'center', color: look.ink },
  bold: { fontWeight: 'bold' },
});
