import { useApolloClient } from '@apollo/client/react';
import { useStore } from 'react-redux';

import { useAction } from '#/core/hooks/useAction';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { ProgressDialog } from '#/core/ui/Progress';
import { cekBlockList } from '#/sale/menuBlock';

import { OpenShiftNotice } from './OpenShiftNotice';

type Props = { isVisible: boolean; onClose: () => void; warn: Alerts['warn']; navigation: Navigation };

/** The way from the till to the shift screen. The notice stays while that can't be reached: nobody sells without a shift. */
export const ShiftNotice = ({ isVisible, onClose, warn, navigation }: Props) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const [bukaShift, running] = useAction(async () => {
    const route = 'menuGantishift';
    try {
      if (await dispatch(cekBlockList({ client, route }))) {
        const { mnTitle, mnMessage } = store.getState().sistemReducer.cekMenu;
        return warn(mnMessage, { title: mnTitle });
      }
    } catch (error) {
      return console.log('menu check:', (error as Error).message);
    }
    onClose();
    return navigation.navigate(route, { routemenu: 'menuTransPenjualanObat' }, { pop: true });
  });
  const cancel = () => {
    onClose();
    navigation.goBack();
  };
  return (
    <>
      <OpenShiftNotice isVisible={isVisible} onCancelPress={cancel} onPositivePress={() => void bukaShift()} />
      <ProgressDialog visible={running} version={2} />
    </>
  );
};
