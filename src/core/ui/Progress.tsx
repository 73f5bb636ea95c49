import { useEffect, useState } from 'react';
import { ActivityIndicator, type FlexAlignType, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { useContentCame } from '#/core/navigation/useContentCame';
import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { CodesMeanwhile } from '#/core/ui/dialog/ScannedCodes';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, look } from '#/core/ui/look';

type Size = number | 'small' | 'large';

const Spinner = ({ size }: { size: Size }) => <ActivityIndicator aria-label="Memuat" size={size} color={look.brand} />;

export type ProgressProps = {
  visible: boolean;
  message?: string;
  /** Version 2 is a spinner without a text. */
  version?: number;
  /** Offers a way out of what runs. */
  onCancel?: () => void;
  /** Runs once it has left the screen: a field can have the focus again. */
  onHidden?: () => void;
  /**
   * What is scanned meanwhile goes to the screen: `later`, once it can be seen again, where that can't have become another customer's,
   * or `now`, where the screen only keeps it. Else it is lost.
   */
  codes?: 'now' | 'later' | false;
};

/** Blocks the screen while something runs; it stays until the caller hides it. */
export const ProgressDialog = ({ visible, message = '', version, onCancel, onHidden, codes = false }: ProgressProps) => {
  const [typing, setTyping] = useState(false);
  // while it fades, the first digits of the next code would get lost
  const { phase } = useShownDialog(visible || typing, codes ? 0 : 100, onHidden);
  return (
    <Popup
      waits
      phase={phase}
      label={message || 'Memuat'}
      codes={codes && <CodesMeanwhile atOnce={codes === 'now'} onTyping={setTyping} />}
    >
      {version === 2 ? (
        <View style={styles.spinnerBox}>
          <Spinner size="large" />
        </View>
      ) : (
        <View style={styles.bar}>
          <Spinner size="large" />
          <Text style={styles.message} aria-live="polite">
            {message}
          </Text>
          {onCancel && <Button kind="quiet" place="row" text="Batal" style={styles.cancel} onPress={onCancel} />}
        </View>
      )}
    </Popup>
  );
};

/**
 * The same on a screen that may have just opened. Most times that is ready at once, and a window would only flicker over it: the
 * screen itself takes no taps until then.
 */
export const OpeningProgress = ({ visible, ...progress }: ProgressProps) => {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), 300);
    return () => clearTimeout(timer);
  }, []);
  return <ProgressDialog visible={visible && late} {...progress} />;
};

export const Loading = ({
  style,
  alignItems = 'flex-start',
  justifyContent = 'flex-start',
  size = 60,
}: {
  style?: StyleProp<ViewStyle>;
  alignItems?: FlexAlignType;
  justifyContent?: ViewStyle['justifyContent'];
  size?: Size;
}) => (
  <View style={[{ flex: 1, alignItems, justifyContent }, style]}>
    <Spinner size={size} />
  </View>
);

export const LoadingFullScreen = ({ title = '' }: { title?: string }) => (
  <View style={styles.fullScreen}>
    <Spinner size={60} />
    {title !== '' && <Text style={styles.title}>{title}</Text>}
  </View>
);

/** The foot of a list that is still loading. */
export const SmallLoading = () => (
  <View style={styles.small}>
    <Spinner size="small" />
  </View>
);

/** The place of content that is still loading. */
export const FullLoading = ({ size = 'large' }: { size?: Size }) => {
  useContentCame();
  return (
    <View style={styles.full}>
      <Spinner size={size} />
    </View>
  );
};

const styles = StyleSheet.create({
  spinnerBox: { alignSelf: 'center', padding: 24, borderRadius: look.cardRadius, backgroundColor: look.white },
  bar: {
    alignSelf: 'center',
    width: '88%',
    maxWidth: 400,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 20,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  message: { ...font.body, flex: 1 },
  cancel: { marginVertical: -10, marginRight: -8 },
  fullScreen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  title: { ...font.body, textAlign: 'center', color: look.muted },
  small: { width: '100%', height: 46, alignItems: 'center', justifyContent: 'center' },
  full: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
