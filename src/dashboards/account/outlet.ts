type Outlet = Partial<Record<'app_jenis' | 'apt_nama' | 'apt_logo' | 'kl_nama' | 'kl_logo', string | number | null>>;

/** An account's outlet: its name, and its picture under `pictures`. */
export function outletOf({ app_jenis, apt_nama, apt_logo, kl_nama, kl_logo }: Outlet, pictures: string) {
  const pharmacy = String(app_jenis) === '2';
  return { name: String((pharmacy ? apt_nama : kl_nama) ?? ''), picture: `${pictures}${(pharmacy ? apt_logo : kl_logo) ?? ''}` };
}
