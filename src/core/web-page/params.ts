import type { Identity } from './identity';

export type WebPageParams = {
  url?: string;
  /** The page's own title when it isn't given. */
  siteTitle?: string;
  showScrollIndicator?: boolean | { x: boolean; y: boolean };
  /** The phone's back button goes through the page. */
  useBackHandler?: boolean;
  useLoading?: boolean;
  useHeader?: boolean;
  /** Phones of today always draw the status bar over the app. */
  translucent?: boolean;
  usrInfo?: Identity;
  allowFileAccess?: boolean;
  allowFileAccessFromFileURLs?: boolean;
};
