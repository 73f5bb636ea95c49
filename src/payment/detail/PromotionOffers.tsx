import { Pressable, StyleSheet, Text } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import type { PromotionChoice } from '#/sale/types';

import type { Offer } from './promotionChoice';

type Props = { offers: Offer[]; choice: PromotionChoice; onTap: (kind: Offer['kind']) => void };

export const PromotionOffers = ({ offers, choice, onTap }: Props) =>
  offers.map(({ kind, text }) => (
    <Pressable key={kind} role="checkbox" aria-checked={choice[kind]} aria-label={text} style={styles.offer} onPress={() => onTap(kind)}>
      <Icon type="Ionicons" name={choice[kind] ? 'checkbox' : 'square-outline'} size={26} color={choice[kind] ? look.brand : look.faint} />
      <Text style={styles.text}>{text}</Text>
    </Pressable>
  ));

const styles = StyleSheet.create({
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: look.touch,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: look.radius,
    backgroundColor: look.noticeGround,
  },
  text: { ...font.body, flex: 1, color: look.notice },
});
