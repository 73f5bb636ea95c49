import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, look } from '#/core/ui/look';

type Props = ComponentProps<typeof HeaderCustom> & { title: string; children: ReactNode };

/** A report's header, and below it what the report is made of. */
export const ReportPage = ({ children, ...header }: Props) => (
  <View style={styles.page}>
    <HeaderCustom backButton menuButton backgroundColor={look.white} textColor={look.brand} customMarginBottom={10} {...header} />
    <View style={styles.content}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white },
  content: { ...column, flex: 1 },
});
