import type { ComponentProps } from 'react';
import { StyleSheet, Text } from 'react-native';

import { FieldFrame, labelRoom } from '#/core/ui/form/Field';
import { Picker } from '#/core/ui/form/Picker';
import { font } from '#/core/ui/look';

type Props = ComponentProps<typeof Picker> & {
  label: string;
  /** Its entries are still on their way. */
  loading: boolean;
  /** There is something to choose from. */
  ready: boolean;
};

/** A choice from what the server offers. */
export const Choice = ({ label, loading, ready, disabled, ...picker }: Props) => (
  <FieldFrame label={label} readOnly={!ready || Boolean(disabled)}>
    {ready ? (
      <Picker {...picker} disabled={disabled} iosIcon={!disabled} style={styles.content} />
    ) : (
      <Text style={[font.body, styles.content]}>{loading ? 'loading' : 'No Data'}</Text>
    )}
  </FieldFrame>
);

const styles = StyleSheet.create({ content: { minHeight: 53, paddingTop: labelRoom - 4, paddingHorizontal: 12 } });
