import type { Navigation } from '#/core/navigation/types';

/** A screen of its own; or a page in a window, which then says where its ways lead. */
export type PageProps = {
  navigation: Navigation;
  onBackPress?: () => void;
  onAddPress?: () => void;
  /** The on-screen keyboard is up. */
  keyboardStatus?: boolean;
};
