import type { Navigation } from '#/core/navigation/types';

/** A screen of its own; or a page in a window, which then says where its ways lead. */
export type PageProps = {
  navigation: Navigation;
  onBackPress?: () => void;
  onAddPress?: () => void;
  /** The on-screen keyboard is up. */
  keyboardStatus?: boolean;
};

/** Somebody new was told as added, but not under which id: the next try has to look. */
export const noId = { kind: 'failed', error: new Error('the answer has no id') } as const;
