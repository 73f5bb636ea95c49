import { type ReactNode, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { CustomImgS3 } from '#/core/cloud/CustomImgS3';
import { openLink } from '#/core/device/links';
import { tglSingkatID } from '#/core/format/dates';
import { ifKnown, toCurrency } from '#/core/format/money';
import { Button } from '#/core/ui/Button';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';

/** 05 Mar 2024, 14:30 */
export const orderTime = (text: string | null | undefined): string =>
  tglSingkatID(text) ? `${tglSingkatID(text)}, ${text!.slice(11, 16)}` : '';
export const rupiah = (amount: unknown): string => ifKnown(amount, () => `Rp. ${toCurrency(amount, 2)}`);

/** Where an order stands. A tap leads to its history. */
export const OrderStatus = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={`Status ${text}`} android_ripple={{ color: look.line }} style={styles.status} onPress={onPress}>
    <View style={styles.icon}>{icon !== '' && <Icon name={icon} size={32} />}</View>
    <View style={styles.grow}>
      <Text style={font.small}>Status</Text>
      <Text style={font.strong}>{text}</Text>
    </View>
    <Icon name="chevron-right" size={16} color={look.muted} />
  </Pressable>
);

/** A part of an order under its title; `action` stands beside that. */
export const OrderSection = ({ title, action, children }: { title?: string; action?: ReactNode; children: ReactNode }) => (
  <View style={styles.section}>
    {title !== undefined && (
      <View style={styles.head}>
        <Text role="heading" style={[font.strong, styles.grow]}>
          {title}
        </Text>
        {action}
      </View>
    )}
    {children}
  </View>
);

/** What something is called at the left, what it is at the right; a `total` is large, under a rule. */
export const OrderFact = ({ name, value, total = false }: { name: string; value?: string | null; total?: boolean }) => (
  <View style={[styles.fact, total && styles.total]}>
    <Text style={total ? font.strong : font.small}>{name}</Text>
    <Text style={[total ? font.title : font.body, styles.value, total && { color: look.brand }]}>{value}</Text>
  </View>
);

const Picture = ({ uri }: { uri: string }) => <Image source={{ uri }} alt="" style={styles.picture} />;

type ItemProps = { appid?: string | null; obatfoto?: string | null; uri?: string; name?: string | null; children: ReactNode };

/** What was ordered, with its picture; further lines are `children`. `uri` is a picture that lies elsewhere. */
export const OrderItem = ({ appid, obatfoto, uri, name, children }: ItemProps) => (
  <View style={styles.item}>
    {uri ? (
      <Picture uri={uri} />
    ) : (
      <CustomImgS3 appid={appid ?? ''} obatfoto={obatfoto} renderContent={(found) => <Picture uri={found} />} />
    )}
    <View style={styles.grow}>
      <Text style={font.strong}>{name}</Text>
      {children}
    </View>
  </View>
);

/** What is wished of an item: two lines of it; a tap shows all. */
export const OrderNote = ({ text }: { text?: string | null }) => {
  const [whole, setWhole] = useState(false);
  return text ? (
    <Text role="button" numberOfLines={whole ? undefined : 2} style={font.small} onPress={() => setWhole(!whole)}>
      Catatan : {text}
    </Text>
  ) : null;
};

/** Calls a number with the phone's dialler. */
export const CallButton = ({ number }: { number?: string | null }) => (
  <Button
    place="row"
    icon="phone-alt"
    text="Hubungi"
    onPress={() => void openLink(`tel:${number ?? ''}`).catch(() => snackWarning('Tidak ada aplikasi telepon di perangkat ini.'))}
  />
);

/** Where an order goes to; lines that are empty take no room. */
export const OrderAddress = ({ lines }: { lines: readonly (string | null | undefined)[] }) => (
  <View>
    {lines.map(
      (line, at) =>
        line?.trim() && (
          <Text key={at} style={at ? font.body : font.strong}>
            {line.trim()}
          </Text>
        ),
    )}
  </View>
);

/** How the customer sends back what he has complained about. */
export const ReturnedGoods = ({
  order: { pjkurirkomplain, pjnoresikomplain },
}: {
  order: { pjkurirkomplain?: string | null; pjnoresikomplain?: string | null };
}) =>
  pjkurirkomplain && pjnoresikomplain ? (
    <OrderSection title="Informasi Pengembalian Komplain">
      <OrderFact name="Jenis Pengiriman" value={pjkurirkomplain} />
      <OrderFact name="No. Resi" value={pjnoresikomplain} />
    </OrderSection>
  ) : null;

const styles = StyleSheet.create({
  grow: { flex: 1 },
  status: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 12, padding: look.margin, backgroundColor: look.white },
  icon: { width: 44, alignItems: 'center' },
  section: { gap: 8, marginTop: 8, padding: look.margin, backgroundColor: look.white },
  head: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 8 },
  fact: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  value: { flexShrink: 1, textAlign: 'right' },
  total: { alignItems: 'center', marginTop: 4, paddingTop: 8, borderTopWidth: 1, borderTopColor: look.line },
  item: { flexDirection: 'row', gap: 12, paddingVertical: 4 },
  picture: { width: 56, height: 56, borderRadius: look.radius, backgroundColor: look.soft },
});
