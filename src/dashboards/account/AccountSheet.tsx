import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { S3Image } from '#/core/cloud/S3Image';
import type { Accounts } from '#/core/session/accounts';
import { outletOf } from '#/core/session/outlet';
import { s3KORAConfig } from '#/core/stage/config';
import { BottomSheet } from '#/core/ui/dialog/BottomSheet';
import type { Dialog } from '#/core/ui/dialog/useDialog';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { look } from '#/core/ui/look';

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
    <ScrollView keyboardShouldPersistTaps="handled">
      {list.map(({ datalogin }, position) => {
        const { name, logo } = outletOf(datalogin);
        return (
          <ListRow
            key={position}
            name={name}
            facts={[String(datalogin.nama_lengkap ?? '')]}
            chosen={position === active}
            onPress={() => onChoose(position)}
            before={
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
            }
          />
        );
      })}
      <Action icon="plus" text="Tambahkan Akun" onPress={onAdd} />
      <Action icon="sign-out-alt" text="Keluar dari Semua Akun" onPress={onLogoutAll} />
    </ScrollView>
  </BottomSheet>
);

const Action = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <ListRow
    name={text}
    onPress={onPress}
    before={
      <View style={[styles.picture, styles.icon]}>
        <Icon name={icon} />
      </View>
    }
  />
);

const styles = StyleSheet.create({
  picture: { width: look.touch, height: look.touch, overflow: 'hidden', borderRadius: look.round, backgroundColor: look.soft },
  icon: { alignItems: 'center', justifyContent: 'center', backgroundColor: look.tint },
});
