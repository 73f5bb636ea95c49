import { openLink } from '#/core/device/links';
import { snackWarning } from '#/core/ui/toast';

/** Opens an address outside the app, also one written without its "https://". */
export const openExternalBrowser = (address: string) =>
  openLink(address)
    .catch(() => openLink(`https://${address}`))
    .catch(() => snackWarning('Gagal membuka link.'));
