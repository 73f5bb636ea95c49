import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useCallback, useEffect, useRef } from 'react';
import { Dimensions, Keyboard, View } from 'react-native';
import { shallowEqual } from 'react-redux';

import { soundList } from '#/core/lists/PagedList';
import type { Navigation } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { finishTyping } from '#/core/ui/form/typing';
import { wordOf } from '#/sale/cart/lines';
import { memberKeys, shownKeys } from '#/sale/cart/rows';
import { underResetButton } from '#/sale/look';
import type { CartLine } from '#/sale/types';

import { CartRow } from './CartRow';
import { UnitPicker } from './UnitPicker';
import { useCartActions } from './useCartActions';

/** The last line can be pulled up over the foot. */
const end = <View style={{ height: Dimensions.get('window').height / 4 }} />;

type Props = Alerts & {
  navigation: Navigation;
  /** The mixture or prescription whose cart this is; else it is the sale's. */
  head?: CartLine;
};

export const CartList = ({ navigation, head, ...alerts }: Props) => {
  const keys = useAppSelector((state) => (head ? memberKeys(state, head) : shownKeys(state)), shallowEqual);
  const actions = useCartActions(alerts, navigation, head && wordOf(head));
  const list = useRef<FlashListRef<string>>(null);
  const shown = useRef(keys.length);
  useEffect(() => {
    const last = list.current?.getLayout(keys.length - 1);
    // whoever scans wants to see what has come, above the button that floats over the end
    if (keys.length > shown.current && last) {
      const offset = last.y + last.height + underResetButton - list.current!.getWindowSize().height;
      list.current!.scrollToOffset({ offset: Math.max(0, offset), animated: true });
    }
    shown.current = keys.length;
  }, [keys.length]);
  const picker = useDialog<CartLine | undefined>();
  const { show } = picker;
  const { withUnits } = actions;
  const pickUnit = useCallback(
    async (shown: CartLine) => {
      const line = finishTyping() && (await withUnits(shown));
      if (line) show(line);
    },
    [show, withUnits],
  );
  const grouped = head !== undefined;
  const draw = useCallback(
    ({ item }: { item: string }) => <CartRow lineKey={item} actions={actions} onUnit={pickUnit} grouped={grouped} />,
    [actions, pickUnit, grouped],
  );
  return (
    <>
      <FlashList
        ref={list}
        data={keys}
        renderItem={draw}
        keyExtractor={String}
        {...soundList}
        keyboardShouldPersistTaps="handled"
        // a finger puts the keyboard away, but not the list when it scrolls by itself
        onScrollBeginDrag={Keyboard.dismiss}
        ListFooterComponent={end}
      />
      <UnitPicker dialog={picker} onPick={(line, unit) => void actions.changeUnit(line, unit)} />
    </>
  );
};
