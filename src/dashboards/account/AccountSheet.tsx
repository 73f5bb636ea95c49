import { Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { S3Image } from '#/core/cloud/S3Image';
import type { Accounts } from '#/core/session/accounts';
import { outletOf } from '#/core/session/outlet';
import { s3KORAConfig } from '#/core/stage/config';
import { themeobject } from '#/core/stage/theme';
import { BottomSheet } from '#/core/ui/BottomSheet';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import type { Dialog } from '#/core/ui/useDialog';

type Props = {
  dialog: Dialog;
  accounts: Accounts;
  onChoose: (position: number) => void;
  onAdd: () => void;
  onLogoutAll: () => void;
};

/** The accounts that are saved on this phone. */
export const AccountSheet = ({ dialog, accounts: { list, active }, onChoose, onAdd, onLogoutAll }: Props) => (
  <BottomSheet dialog={dialog} label="Akun">
    <ScrollView>
      {list.map(({ datalogin }, position) => {
        const { name, logo } = outletOf(datalogin);
        return (
          <Pressable key={position} role="button" aria-selected={position === active} style={styles.row} onPress={() => onChoose(position)}>
            <View style={styles.picture}>
              {datalogin.domain === 'dokter' ? (
                <S3Image
                  imgKey={`${s3KORAConfig().folder}/foto_user/${datalogin.affid}/${datalogin.logo}`}
                  config={{ customPrefix: { public: 'gambar_web/public/' } }}
                  resizeMode="cover"
                  style={StyleSheet.absoluteFill}
                />
              ) : (
                <Image source={{ uri: `${datalogin.imgUrl ?? ''}${logo}` }} resizeMode="contain" style={StyleSheet.absoluteFill} />
              )}
            </View>
            <View style={styles.texts}>
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              <Text numberOfLines={1} style={styles.user}>
                {datalogin.nama_lengkap}
              </Text>
            </View>
            {position === active && <Icon name="check" />}
          </Pressable>
        );
      })}
      <Action icon="plus" text="Tambahkan Akun" onPress={onAdd} />
      <Action icon="sign-out-alt" text="Keluar dari Semua Akun" onPress={onLogoutAll} />
    </ScrollView>
  </BottomSheet>
);

const Action = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.row} onPress={onPress}>
    <View style={[styles.picture, styles.icon]}>
      <Icon name={icon} />
    </View>
    <Text style={[styles.texts, styles.name]}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  picture: { width: 44, height: 44, overflow: 'hidden', borderRadius: 22, backgroundColor: look.soft },
  icon: { alignItems: 'center', justifyContent: 'center', backgroundColor: themeobject.accordioncontentbackground },
  texts: { flex: 1 },
  name: { fontSize: 16, fontWeight: '500', color: look.ink },
  user: { fontSize: 14, color: look.muted },
});
