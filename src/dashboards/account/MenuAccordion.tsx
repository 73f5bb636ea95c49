import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useAppSelector } from '#/core/store/hooks';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import type { MenuItem } from '#/dashboards/menu/catalogue';

/** The sections of the menu; one at a time shows its entries. */
export const MenuAccordion = ({ menu, onOpen }: { menu: MenuItem[]; onOpen: (item: MenuItem) => void }) => {
  const [open, setOpen] = useState<string>();
  const { notif_order, notif_chat } = useAppSelector((state) => state.sistemReducer.cekNotifAlert);
  const news: Record<string, unknown> = { 'Data Order Online': notif_order, 'Tanya Pasien': notif_chat };
  return (
    <View role="list" aria-label="Menu" style={styles.menu}>
      {menu.map((section) => {
        const { mnnama, childmn, iconname, icontype } = section;
        const isOpen = mnnama === open;
        const color = isOpen ? look.deep : look.brand;
        const press = () => {
          setOpen(isOpen || !childmn ? undefined : mnnama);
          if (!childmn) onOpen(section);
        };
        return (
          <View key={mnnama}>
            <Pressable role="button" aria-expanded={childmn && isOpen} style={[styles.section, isOpen && styles.open]} onPress={press}>
              <View style={styles.icon}>
                <Icon type={icontype} name={iconname} size={20} color={color} />
              </View>
              <Text style={[styles.title, isOpen && styles.openTitle]}>{mnnama}</Text>
              {childmn && <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={14} color={color} />}
            </Pressable>
            {isOpen && childmn?.map((item, at) => <Entry key={at} item={item} isNew={Number(news[item.mnnama]) === 1} onOpen={onOpen} />)}
          </View>
        );
      })}
    </View>
  );
};

const Entry = ({ item, isNew, onOpen }: { item: MenuItem; isNew: boolean; onOpen: (item: MenuItem) => void }) => (
  <Pressable role="button" style={styles.entry} onPress={() => onOpen(item)}>
    <View style={styles.icon}>
      <Icon type={item.icontype} name={item.iconname} size={18} />
    </View>
    <Text style={styles.label}>{item.mnnama === 'Laporan Order DirozaDevi' ? 'Data Order DirozaDevi' : item.mnnama}</Text>
    {isNew && (
      <View style={styles.badge} role="img" aria-label="Baru">
        <Icon name="star" solid size={11} color={look.white} />
      </View>
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  menu: { borderRadius: look.cardRadius, overflow: 'hidden', backgroundColor: look.white },
  section: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  open: { backgroundColor: look.tint },
  icon: { width: 28, alignItems: 'center' },
  title: { ...font.body, flex: 1 },
  openTitle: { fontWeight: 'bold', color: look.deep },
  entry: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 34,
    paddingRight: 14,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  label: { ...font.body, flex: 1 },
  badge: { width: 22, height: 22, alignItems: 'center', justifyContent: 'center', borderRadius: look.round, backgroundColor: look.danger },
});
