import { part } from '@backoffice/server/world';
import { tenants } from '@backoffice/world/people';

type Letterhead = Record<'kl_nama' | 'kl_no_reg' | 'kl_alamat' | 'kl_kota' | 'kl_tlp' | 'kl_email' | 'kl_website', string>;

/** What stands at the head of an outlet's papers, by tenant id. */
export const letterheads = part<Record<string, Letterhead>>((world) => {
  const { pharmacy, branch, clinic, wholesaler, doctor } = tenants(world);
  const head = (kl_nama: string, kl_no_reg: string, kl_alamat: string, kl_kota: string, kl_tlp: string, site: string) => ({
    kl_nama,
    kl_no_reg,
    kl_alamat,
    kl_kota,
    kl_tlp,
    kl_email: `halo@${site}`,
    kl_website: site,
  });
  return {
    [pharmacy.affid]: head(pharmacy.name, '503/SIA/0142/2024', 'Jl. Merdeka No. 10', 'Bandung', '022-4201234', 'apoteksehat.test'),
    [branch.affid]: head(branch.name, '503/SIA/0217/2025', 'Jl. Godean No. 21', 'Bandung', '022-4205678', 'apoteksehat.test'),
    [clinic.affid]: head(clinic.name, '440/KLINIK/077/2023', 'Jl. Melati No. 5', 'Cimahi', '022-6651177', 'klinikmelati.test'),
    [wholesaler.affid]: head(
      wholesaler.name,
      'FP.01.04/IV/0219/2022',
      'Jl. Soekarno Hatta No. 431',
      'Bandung',
      '022-5208800',
      'nusafarma.test',
    ),
    [doctor.affid]: head(doctor.name, '503/SIP/0871/2025', 'Jl. Dago No. 12', 'Bandung', '022-2501199', 'praktikmandiri.test'),
  };
});
