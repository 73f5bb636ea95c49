import { memo } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import type { DataOf } from '#/core/server/graphql';
import { GET_URL_BASE } from '#/core/stage/config';
import { Toggle } from '#/core/ui/form/Toggle';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import type { qMngUser } from '#/sign-in/users/documents';

type Users = DataOf<typeof qMngUser>;
export type ManagedUser = NonNullable<Users[number]>;

type Props = {
  user: ManagedUser;
  useraktif: boolean;
  /** The signed-in user's group. */
  gr_login: string;
  onFlip: (user: ManagedUser, on: boolean) => void;
};

/** Only groups 1 and 2 switch users on and off, and never those of their own group. */
const maySwitch = (gr_login: string, gr_db: number | null) => [1, 2].includes(Number(gr_login)) && Number(gr_db) !== Number(gr_login);

export const ManageUserRow = memo(({ user, useraktif, gr_login, onFlip }: Props) => (
  <View style={styles.row}>
    <Image style={styles.picture} source={{ uri: `${GET_URL_BASE}foto/${user.logo || 'UserDefault.png'}` }} />
    <View style={styles.texts}>
      <Text style={styles.name}>{user.nama_lengkap}</Text>
      <Text style={styles.text}>{user.username}</Text>
      <Text style={styles.text}>{user.email}</Text>
      <Text style={styles.text}>{user.alamat}</Text>
      <View style={styles.group}>
        <Icon name="users" size={13} color={look.muted} />
        <Text style={styles.text}>{user.gr_nama}</Text>
      </View>
    </View>
    <Toggle
      aria-label={`${user.nama_lengkap} aktif`}
      value={useraktif}
      disabled={!maySwitch(gr_login, user.gr_id)}
      onValueChange={(on) => onFlip(user, on)}
    />
  </View>
));
ManageUserRow.displayName = 'ManageUserRow';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderBottomWidth: 1, borderColor: look.line },
  picture: { width: 80, height: 80, borderRadius: look.radius, backgroundColor: look.line },
  texts: { flex: 1, gap: 1 },
  name: { ...font.body, fontWeight: 'bold' },
  text: { ...font.small, flexShrink: 1 },
  group: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
