import { createContext, type ReactNode, use, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { look } from '#/core/ui/look';

import { noteTap, sightChanged, TapShield } from './TapShield';

/** Whether another screen lies over this one. */
export const Covered = createContext(false);

/** What the phone's own bars and buttons cover of the whole display. A window reaches under them, where a screen doesn't. */
export const PhoneEdges = createContext<EdgeInsets | null>(null);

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
  useEffect(() => {
    if (!covered) sightChanged();
  }, [covered]);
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
      onStartShouldSetResponderCapture={noteTap}
    >
      <SafeAreaInsetsContext value={inside}>
        <PhoneEdges value={edges}>
          <Covered value={covered}>{children}</Covered>
          {/* what lies here is placed from within the border */}
          {!covered && <TapShield opening left={edges?.left} />}
        </PhoneEdges>
      </SafeAreaInsetsContext>
    </View>
  );
};

const styles = StyleSheet.create({ place: { ...StyleSheet.absoluteFill, borderColor: look.white } });
