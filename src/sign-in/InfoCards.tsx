import { useQuery } from '@apollo/client/react';
import { Image, Pressable, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { openLink } from '#/core/device/links';
import { font, look } from '#/core/ui/look';
import { queryInfoEdukasi } from '#/sign-in/documents';
import { infoText } from '#/sign-in/look';

const openInfo = (address: string) => openLink(address).catch(() => systemAlert('', 'Gagal membuka Url'));

/** What the back office tells everyone who signs in. */
export const InfoCards = ({ button }: { button: { styleBtn?: ViewStyle; styleTxt?: TextStyle } }) => {
  const { data } = useQuery(queryInfoEdukasi, { variables: { inputInfo: { limit: 1000, offset: 0 } }, fetchPolicy: 'no-cache' });
  const { imguri, info } = data?.infoEdukasi ?? {};
  const cards = (info ?? []).filter((card) => card !== null);
  return cards.map((card, at) => (
    <View key={card.imid ?? at} style={[styles.place, at < cards.length - 1 && styles.separated]}>
      <Pressable role="link" aria-label={card.imjudul ?? undefined} onPress={() => void openInfo(card.imurl ?? '')}>
        <Image source={{ uri: `${imguri}${card.imgambar}` }} resizeMode="cover" style={styles.picture} />
        <Text numberOfLines={2} style={styles.title}>
          {card.imjudul}
        </Text>
        <Text numberOfLines={2} style={styles.text}>
          {card.imketerangan}
        </Text>
        <View style={[styles.button, button.styleBtn]}>
          <Text style={[styles.buttonText, button.styleTxt]}>{card.imtombol}</Text>
        </View>
      </Pressable>
    </View>
  ));
};

const styles = StyleSheet.create({
  place: { marginBottom: 20 },
  separated: { paddingBottom: 20, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: look.faint },
  picture: { width: '100%', aspectRatio: 2, borderRadius: look.radius, backgroundColor: look.soft },
  title: { ...font.body, marginTop: 10, fontWeight: 'bold' },
  text: { ...infoText, marginTop: 4, lineHeight: 22 },
  button: { alignSelf: 'flex-end', marginTop: 8, paddingHorizontal: 16, paddingVertical: 8 },
  buttonText: { ...font.small, fontWeight: 'bold' },
});
