import { calendars } from '@backoffice/engagement/calendar';
import { booksAt } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { getHariV2 } from '#/core/format/dates';
import type { RouteName } from '#/core/navigation/types';

import { careless } from './careless';

type Switch = { screen: RouteName; name: string; isOn: () => boolean };

careless('a manager who switches users, opening hours and the shop on and off', {
  saves: /mnguserSetStatus|jadOprToggle|update-status-toko/,
  async trade({ office: { world }, phone, network, luck, note, wrong }) {
    booksAt(world, '101');
    const shop = () => calendars(world).get('101')!;
    const switches = (): Switch[] => [
      {
        screen: 'menuJadwalOperasionalIndex',
        name: 'Status Operasional Apotek / Klinik',
        isOn: () => shop().shop === 1,
      },
      ...shop().slots.map((slot) => ({
        screen: 'menuJadwalOperasionalIndex' as const,
        name: `${getHariV2(slot.johari)} ${slot.jojamawal.slice(0, 5)} - ${slot.jojamakhir.slice(0, 5)}`,
        isOn: () => slot.jostatus === 1,
      })),
      ...users(world)
        .filter(({ tenant, username }) => tenant.affid === '101' && username !== 'budi')
        .map((user) => ({ screen: 'menuManageUser' as const, name: `${user.name} aktif`, isOn: () => user.active })),
    ];

    let one: Switch;
    let wanted: boolean;
    /** He has been told that it may not stand as it shows. */
    let doubt = false;

    await phone.signIn('budi');
    return {
      begin() {
        // there is one shop, and many users
        one = luck.chance(0.2) ? switches()[0]! : luck.pick(switches());
        wanted = !one.isOn();
        doubt = false;
        phone.isOpen = false;
        note(`${one.name}: ${wanted ? 'on' : 'off'}`);
      },
      open: () => phone.open(one.screen),
      async act() {
        await phone.until(() => !phone.spins, 60_000);
        await phone.until(() => phone.isOn(one.name) !== undefined || phone.reads(/^(ok|coba lagi|tidak ada data)$/i), 10_000);
        if (phone.reads(/mungkin/i)) doubt = true;
        if (await phone.press(/^(ok|coba lagi)$/i)) return false;
        const shown = phone.isOn(one.name);
        if (shown === undefined) {
          // another search asks anew, also after a busy server's "there is nothing"
          await phone.type(/^Cari Nama/, one.name.slice(0, 3 + luck.upTo(5)));
          await phone.pull();
          await phone.pass(2000);
        } else if (shown === wanted && !doubt) {
          // he looks away only once it stays there
          await phone.pass(luck.upTo(3000));
          return phone.isOn(one.name) === wanted && !phone.reads(/^(ok|coba lagi)$/i);
        } else {
          // while it may stand otherwise than it shows, he presses until it is known
          if (!doubt && luck.chance(0.1)) wanted = !wanted;
          doubt = false;
          if (phone.isOn(one.name) !== wanted) await phone.flip(one.name);
          await phone.pass(1000);
        }
        return false;
      },
      async check() {
        network.troubled = false;
        // told that it may be saved, he would press once more
        if (await phone.until(() => phone.reads(/mungkin/i), 100_000)) return;
        const story = `${one.name} is ${one.isOn()}, shown as ${phone.isOn(one.name)}, wanted ${wanted}`;
        // a list that couldn't be read anew claims nothing
        if (phone.isOn(one.name) === !one.isOn()) wrong('misreported', story);
      },
    };
  },
});
