import { ActivityIndicator, type FlexAlignType, Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';

type Size = number | 'small' | 'large';

const Spinner = ({ size, color = themeobject.main }: { size: Size; color?: string }) => (
  <ActivityIndicator aria-label="Memuat" size={size} color={color} />
);

type ProgressProps = {
  visible: boolean;
  message?: string;
  /** Version 2 is a spinner without a text. */
  version?: number;
  /** Offers a way out of what runs. */
  onCancel?: () => void;
};

/** Blocks the screen while something runs; it stays until the caller hides it. */
export const ProgressDialog = ({ visible, message = '', version, onCancel }: ProgressProps) => {
  const { phase } = useShownDialog(visible, 100);
  return (
    <Popup phase={phase} label={message || 'Memuat'}>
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
          {onCancel && (
            <Pressable role="button" style={styles.cancel} onPress={onCancel}>
              <Text style={styles.cancelText}>Batal</Text>
            </Pressable>
          )}
        </View>
      )}
    </Popup>
  );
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
    <Spinner size={60} color={themeobject.drawericonfocuscolor} />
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
export const FullLoading = ({ size = 'large' }: { size?: Size }) => (
  <View style={styles.full}>
    <Spinner size={size} color="#3498DB" />
  </View>
);

const styles = StyleSheet.create({
  spinnerBox: { alignSelf: 'center', padding: 24, borderRadius: 12, backgroundColor: 'white' },
  bar: {
    alignSelf: 'center',
    width: '84%',
    maxWidth: 400,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 18,
    padding: 20,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  message: { flex: 1, fontSize: 16, color: '#1F2933' },
  cancel: { minWidth: 64, minHeight: 44, marginVertical: -10, alignItems: 'center', justifyContent: 'center' },
  cancelText: { fontSize: 15, fontWeight: 'bold', color: themeobject.materialred },
  fullScreen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  title: { fontSize: 16, color: '#52606D', textAlign: 'center' },
  small: {
    width: '100%',
    height: 40,
    marginVertical: 3,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'white',
  },
  full: {
    flex: 1,
    marginHorizontal: 5,
    marginVertical: 3,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'white',
  },
});
