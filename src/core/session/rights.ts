import type { MenuRights } from './accounts';

function listIn<Row>(text: string): Row[] {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

/** What the user may open, from the session's texts; nothing where they can't be read. */
export function rightsOf({ aksesMenu, aksesMenuHead = '' }: { aksesMenu: string; aksesMenuHead?: string }) {
  const menus = listIn<MenuRights['aksesMenu'][number]>(aksesMenu);
  const groups = listIn<MenuRights['aksesMenuHead'][number]>(aksesMenuHead);
  return {
    hasUrl: (...urls: string[]) => menus.some(({ mn_url }) => urls.includes(mn_url)),
    hasCode: (code: string) => menus.some(({ mn_kode }) => mn_kode === code),
    hasGroup: (name: string) => groups.some(({ mn_nama }) => mn_nama === name),
  };
}

export type Rights = ReturnType<typeof rightsOf>;
