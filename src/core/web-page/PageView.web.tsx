import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { isOwnPage } from './ownPages';
import type { PageViewProps } from './pageViewProps';

type PageWindow = Window & { eval: (script: string) => void };

/** What the phone's web view gives to every page. */
const channel = `window.ReactNativeWebView ??= { postMessage: (text) => parent.postMessage(text, '*') };`;

/** The page in a frame. A browser lets the app into a page of its own origin only, so only such a page is served in full. */
export const PageView = ({ ref, url, showScrollIndicator, onProgress, onLoaded, onFailed, onMessage }: PageViewProps) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const visited = useRef(0);

  /** The page's window once the page itself is in it; nothing for a page of another origin. */
  const inside = (): PageWindow | undefined => {
    try {
      const page = frame.current?.contentWindow as PageWindow | null | undefined;
      return page?.location.href.startsWith('http') ? page : undefined;
    } catch {
      return undefined;
    }
  };

  useImperativeHandle(ref, () => ({
    run: (script) => inside()?.eval(`${channel} ${script}`),
    goBack: () => {
      visited.current -= 2;
      window.history.back();
    },
    reload: () => {
      visited.current -= 1;
      if (frame.current) frame.current.src = url;
    },
  }));

  const message = useEffectEvent((event: MessageEvent) => {
    const fromPage = event.source === frame.current?.contentWindow;
    if (fromPage && typeof event.data === 'string') onMessage(event.data, event.origin);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => message(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  const loaded = () => {
    const page = inside();
    visited.current += 1;
    const first = visited.current === 1;
    // a page that didn't come is replaced by the browser's own, which lets nobody in
    if (first && !page && new URL(url, window.location.href).origin === window.location.origin) return onFailed();
    const address = page?.location.href ?? '';
    onProgress({ url: address, canGoBack: visited.current > 1 });
    onLoaded({ url: address, title: page?.document.title ?? '' });
  };
  return (
    <iframe
      ref={frame}
      src={url}
      title="Halaman"
      allow={isOwnPage(url) ? 'geolocation; camera' : ''}
      onLoad={loaded}
      style={{ flex: 1, border: 0, scrollbarWidth: showScrollIndicator.y ? 'auto' : 'none' }}
    />
  );
};
