import type { ReactNode } from 'react';

/** Whether the phone's pager turns its pages by itself when the user swipes. */
export const pagerSwipes = true;

/** Tells of a swipe to the neighbouring page where the pager doesn't: 1 to the right one, -1 to the left one. */
export const SideSwipe = ({ children }: { onSwipe: (step: 1 | -1) => void; children: ReactNode }) => children;
