import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import type { ScreenProps } from '#/core/navigation/types';
import { SearchBar } from '#/core/report/SearchBar';
import { useSession } from '#/core/session/useSession';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import { UserList } from '#/sign-in/users/UserList';

export const ManageUserScreen = ({ navigation }: ScreenProps) => {
  const identity = useSession('kl_id', 'appid', 'gr_id', 'uid', 'reg');
  const [cariTemp, setCariTemp] = useState('');
  const [cari, setCari] = useState('');
  const search = () => setCari(cariTemp);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Manajemen User" menuButton backButtonSpecial />
      <View style={styles.content}>
        <SearchBar
          placeholder="Cari Nama, Username, Group, Email, Alamat"
          value={cariTemp}
          onChangeText={setCariTemp}
          onSubmitEditing={search}
          onPressIcon={search}
          containerStyle={styles.search}
        />
        {identity ? <UserList key={cari} {...{ identity, cari }} /> : <Text style={styles.loading}>Loading Identitas...</Text>}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, flex: 1 },
  search: { marginVertical: 10 },
  loading: { padding: 16, textAlign: 'center', color: look.muted },
});
