import { createContext, type ReactNode, use, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { look } from '#/core/ui/look';

/** Whether another screen lies over this one. */
export const Covered = createContext(false);

/** What the phone's own bars and buttons cover of the whole display. A window reaches under them, where a screen doesn't. */
export const PhoneEdges = createContext<EdgeInsets | null>(null);

const reach = 40;
/**
 * Where the finger last was. A screen that has just opened takes no tap there: the second one of a double tap was meant for the
 * screen before, and would press what lies there now, unread.
 */
let tapped = { pageX: 0, pageY: 0, at: -Infinity };

type Props = {
  name: string;
  covered?: boolean;
  /** A phone would draw it in every frame, though nobody sees it. */
  buried?: boolean;
  children: ReactNode;
};

/**
 * The place of a screen, above the phone's own buttons, or beside them when it is held sideways: what it holds need not leave
 * room for them. A screen under another one is still drawn, but no screen reader and no tap may find it.
 */
export const Area = ({ name, covered = false, buried = false, children }: Props) => {
  const insets = use(SafeAreaInsetsContext);
  const edges = use(PhoneEdges) ?? insets;
  const inside = useMemo(() => insets && { ...insets, left: 0, right: 0, bottom: 0 }, [insets]);
  const [settled, settle] = useState(false);
  useEffect(() => {
    if (covered) return;
    // after a while it is no double tap: whoever scans goes on where he was once the code has been looked up
    const timer = setTimeout(() => settle(true), performance.now() - tapped.at < 1000 ? 400 : 0);
    return () => {
      clearTimeout(timer);
      settle(false);
    };
  }, [covered]);
  // what lies here is placed from within the border
  const shield = { left: tapped.pageX - reach - (edges?.left ?? 0), top: tapped.pageY - reach };
  const edge = { borderLeftWidth: insets?.left, borderRightWidth: insets?.right, borderBottomWidth: insets?.bottom };
  return (
    <View
      // otherwise a phone moves all that it holds to another parent each time it is covered, and a field loses the focus
      collapsable={false}
      style={[styles.place, edge, { opacity: buried ? 0 : 1 }]}
      testID={covered ? undefined : `screen ${name}`}
      aria-hidden={covered}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
      pointerEvents={covered ? 'none' : 'auto'}
      onStartShouldSetResponderCapture={({ nativeEvent: { pageX, pageY } }) => {
        tapped = { pageX, pageY, at: performance.now() };
        return false;
      }}
    >
      <SafeAreaInsetsContext value={inside}>
        <PhoneEdges value={edges}>
          <Covered value={covered}>{children}</Covered>
          {!settled && !covered && <View collapsable={false} style={[styles.shield, shield]} />}
        </PhoneEdges>
      </SafeAreaInsetsContext>
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...StyleSheet.absoluteFill, borderColor: look.white },
  shield: { position: 'absolute', width: 2 * reach, height: 2 * reach },
});
