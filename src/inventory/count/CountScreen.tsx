import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useLeave } from '#/core/hooks/useLeave';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { ScreenProps } from '#/core/navigation/types';
import { loadWarehouses } from '#/core/server/warehouses';
import { useSession } from '#/core/session/useSession';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { delBarCode, getCode, openSearch, searchStatus } from '#/inventory/stockOpname';

import { loadGudang } from './documents';
import { ItemCount, type OnScreen } from './ItemCount';
import { type CountKind, kinds } from './kinds';
import type { Who } from './save';

export const StockCountScreen = (props: ScreenProps) => <CountScreen {...props} kind={kinds.regular} />;
export const ConsignedCountScreen = (props: ScreenProps) => <CountScreen {...props} kind={kinds.consigned} />;

type Props = Pick<ScreenProps, 'navigation'> & { kind: CountKind };

/** Counts the shelves of a warehouse, item by item and batch by batch. */
const CountScreen = ({ navigation, kind }: Props) => {
  const dispatch = useAppDispatch();
  const who = useSession('appid', 'reg', 'uid', 'kl_id');
  const { opensearch, searchstatus } = useAppSelector((state) => state.stokopnameReducer);
  useEffect(() => {
    for (const action of [delBarCode(), getCode({}), openSearch(false), searchStatus(true)]) dispatch(action);
  }, [dispatch]);
  const { warn, ask, alerts } = useAlerts();
  const isChanged = useRef<() => boolean>(null);
  const home = { goBack: () => navigation.navigate('screenDashboard', undefined, { pop: true }) };
  const { leave, back } = useLeave({ navigation: home, ask, isChanged: () => isChanged.current?.() ?? false });
  // is asked before that of `useLeave`
  useBackHandler(() => {
    if (opensearch) dispatch(openSearch(false));
    else if (!searchstatus) dispatch(searchStatus(true));
    else back();
    return true;
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={kind.title} light backButtonSpecial menuButton leave={leave} />
      {who && <WithWarehouses {...{ kind, who, navigation, warn, leave, isChanged }} />}
      {alerts}
    </View>
  );
};

const WithWarehouses = (props: Props & OnScreen & { who: Who }) => {
  const client = useApolloClient();
  const { appid: affid, reg } = props.who;
  const [tries, setTries] = useState(1);
  const ask = async (input: { affid: string; reg: string }) =>
    (await client.query({ query: loadGudang, variables: { input }, fetchPolicy: 'no-cache' })).data?.stokOpnameloadgudangbatch;
  const warehouses = useLoaded(tries, () => loadWarehouses(client, { affid, reg }, { ask }).catch(() => []));
  if (!warehouses) return <FullLoading />;
  if (!warehouses.length) return <Failed title=" Something was wrong " onAgain={() => setTries(tries + 1)} />;
  return <ItemCount {...props} warehouses={warehouses} />;
};
