import type { Navigation } from '#/core/navigation/types';

/** A screen of its own; or a page in a window of the tablet's sale layout, which then says where its ways lead. */
export type PageProps = {
  navigation: Navigation;
  /** The sale has its customer or doctor. */
  onSelected?: () => void;
  onBackPress?: () => void;
  onAddPress?: () => void;
  /** The on-screen keyboard is up. */
  keyboardStatus?: boolean;
};

export const toSale = (navigation: Navigation) => navigation.navigate('menuTransPenjualanObat', undefined, { pop: true });
