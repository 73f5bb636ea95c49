import { View } from 'react-native';

import { List } from '#/core/lists/List';
import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { useAppDispatch } from '#/core/store/hooks';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { fullPage } from '#/core/ui/look';
import { enkrip } from '#/wallet/accountNumber';
import { qBankLoad } from '#/wallet/bank/documents';
import { setDataBank } from '#/wallet/wallet';

/** Which of the user's accounts a payout goes to. */
export const ChooseAccountScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('uid', 'appid');
  const dispatch = useAppDispatch();
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Pilih Rekening Bank" backButton />
      {session && (
        <List
          query={qBankLoad}
          name="bankload"
          variables={{ user_id: Number(session.uid), appid: session.appid }}
          limit={20}
          keyOf={({ bankid }) => String(bankid)}
          renderItem={(account) => (
            <ListRow
              name={account.bankpemilik ?? ''}
              facts={[enkrip(account.banknorek), account.banknama ?? '']}
              before={<Icon name="university" size={26} />}
              onPress={() => {
                dispatch(setDataBank(account));
                navigation.goBack();
              }}
            />
          )}
        />
      )}
    </View>
  );
};
