import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';

/** What filters need, and what a report needs. */
const column = 360;

/**
 * On a tablet the filters stand beside the report, not above it; on a phone held sideways too, or they would leave it no room.
 * `width` is what the report has.
 */
export function useReportWidth() {
  const { width, height } = useWindowDimensions();
  const beside = width >= 900 || (width >= 640 && height < 480);
  return { beside, width: beside ? Math.max(width - column, column) : width };
}

type Props = ComponentProps<typeof HeaderCustom> & { title: string; children: ReactNode };

/** A report's header, and below it its filters and a ReportBody. */
export const ReportPage = ({ children, ...header }: Props) => {
  const { beside, width } = useReportWidth();
  return (
    <View style={fullPage}>
      <HeaderCustom backButton menuButton light customMarginBottom={10} {...header} />
      <View style={[styles.content, beside && { paddingRight: width }]}>{children}</View>
    </View>
  );
};

/** What the filters are for; a ReportTable is one by itself. */
export const ReportBody = ({ children }: { children: ReactNode }) => {
  const { beside, width } = useReportWidth();
  return <View style={beside ? [styles.beside, { width }] : styles.below}>{children}</View>;
};

const styles = StyleSheet.create({
  content: { flex: 1 },
  below: { flex: 1 },
  beside: { position: 'absolute', top: 0, bottom: 0, right: 0 },
});
