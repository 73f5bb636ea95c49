/*
 * Lists the kinds of account that can sign in, each with its title, icon, colour and login
 * mutation.
 */
import { themeobject } from '#/core/stage/theme';

/** `type` is the name of the login mutation. */
export type AccountKind = {
  title: string;
  icon: 'warehouse' | 'clinic-medical' | 'user-md';
  colour: string;
  type: 'zulogin' | 'zuLoginDctr';
};

/**
 * The first two share `zulogin`, so `type` alone doesn't tell them apart.
 */
export const accountKinds: readonly AccountKind[] = [
  { title: 'PBF', icon: 'warehouse', colour: themeobject.materialwarn, type: 'zulogin' },
  { title: 'Apotek / Klinik', icon: 'clinic-medical', colour: themeobject.main, type: 'zulogin' },
  { title: 'Praktik Mandiri', icon: 'user-md', colour: themeobject.materialgreen, type: 'zuLoginDctr' },
];
