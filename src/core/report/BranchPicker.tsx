import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { type Branch, branchesFor } from '#/core/report/branches';
import { readSession } from '#/core/session/session';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

const nothing = () => {};

type Props = {
  data: Branch[];
  /** The tenant id of the branch in use. */
  activID?: string;
  /** The menu address of the report that asks. */
  url?: string;
  /** The kind of outlet the report is meant for. */
  mn_app_jenis?: number | string;
  onPress?: (branch: Branch) => void;
  onClose?: () => void;
};

/** The content of a ModalWrapper in which a report's branch is chosen. */
export const BranchPicker = ({ data, activID, url, mn_app_jenis, onPress = nothing, onClose = nothing }: Props) => {
  const [branches] = useState(data);
  const [menumini, setMenumini] = useState('');
  useEffect(() => {
    readSession('menumini').then((session) => setMenumini(session.menumini), nothing);
  }, []);
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          Pilih Cabang
        </Text>
        <Pressable role="button" aria-label="Tutup" style={styles.close} onPress={onClose}>
          <Icon name="times" color={look.muted} />
        </Pressable>
      </View>
      <ScrollView>
        {branchesFor(branches, { url, mn_app_jenis, menumini }).map((branch) => {
          const active = branch.appidcabang === activID;
          return (
            <Pressable key={branch.appidcabang} role="radio" aria-checked={active} style={styles.row} onPress={() => onPress(branch)}>
              <Text numberOfLines={1} style={[styles.name, active && styles.active]}>
                {branch.nama}
              </Text>
              {active && <Icon name="check" size={15} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
};

const styles = StyleSheet.create({
  card: { flexShrink: 1, padding: 16, borderRadius: 12, backgroundColor: 'white' },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: 17, fontWeight: 'bold', color: themeobject.main },
  close: { width: 44, height: 44, alignItems: 'flex-end', justifyContent: 'center' },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', borderTopWidth: 1, borderColor: themeobject.backgroundgray },
  name: { flex: 1, fontSize: 16, color: look.ink },
  active: { color: themeobject.main },
});
