import type { Ref } from 'react';

export type PageViewHandle = {
  /** Runs a script in the page that is shown. */
  run: (script: string) => void;
  goBack: () => void;
  reload: () => void;
};

export type PageViewProps = {
  ref: Ref<PageViewHandle>;
  url: string;
  showScrollIndicator: { x: boolean; y: boolean };
  allowFileAccess?: boolean;
  allowFileAccessFromFileURLs?: boolean;
  /** While a page loads, once or more often. */
  onProgress: (page: { url: string; canGoBack: boolean }) => void;
  onLoaded: (page: { url: string; title: string }) => void;
  onFailed: () => void;
  /** The phone has ended the page, and where the user had been before is lost; it loads anew, or `onFailed` follows. */
  onGone?: () => void;
  /** A text that a page sent, with the address that it really came from. */
  onMessage: (text: string, from: string) => void;
};
