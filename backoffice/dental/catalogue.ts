const categories = `
1 m Mesial|o Oklusal|d Distal|v Vestibular / Bukal|l Lingual / Palatal
2 sou Gigi Sehat|non Gigi Tidak Ada, Tidak Diketahui|une Belum Erupsi|pre Erupsi Sebagian|ano Anomali Bentuk|car Karies|cfr Fraktur Mahkota|\
nvt Gigi Non Vital|rrx Sisa Akar|mis Gigi Hilang
3 amf Tambalan Amalgam|gif Tambalan Silika / GIC|cof Tambalan Komposit|fis Fissure Sealant|inl Inlay|onl Onlay
4 fmc Mahkota Logam|poc Mahkota Porselen|mpc Mahkota Logam Porselen|gmc Mahkota Emas|rct Perawatan Saluran Akar|ipx Implan
5 prd Gigi Tiruan Sebagian|fld Gigi Tiruan Penuh|acr Akrilik|pob Pontik Porselen`;

/** What can be found on a tooth, by category. */
export const conditions = categories
  .trim()
  .split('\n')
  .flatMap((row) => {
    const [, category, entries = ''] = /^(\d) (.*)$/.exec(row) ?? [];
    return entries.split('|').map((entry) => {
      const [, modtsingkatan = '', modtarti = ''] = /^(\w+) (.*)$/.exec(entry) ?? [];
      return { modtkategori: Number(category), modtsingkatan, modtarti, modtket: '' };
    });
  })
  .map((condition, at) => ({ id: at + 1, ...condition }));

/** The international classification's chapter on teeth and mouth. */
export const diagnoses = `
K00.0 Anodontia|K00.1 Supernumerary teeth|K00.2 Abnormalities of size and form of teeth|K00.6 Disturbances in tooth eruption|K01.0 Embedded teeth|
K01.1 Impacted teeth|K02.0 Caries limited to enamel|K02.1 Caries of dentine|K02.2 Caries of cementum|K02.3 Arrested dental caries|
K03.0 Excessive attrition of teeth|K03.1 Abrasion of teeth|K03.2 Erosion of teeth|K03.6 Deposits on teeth|K04.0 Pulpitis|K04.1 Necrosis of pulp|
K04.5 Chronic apical periodontitis|K04.7 Periapical abscess without sinus|K05.0 Acute gingivitis|K05.1 Chronic gingivitis|
K05.2 Acute periodontitis|K05.3 Chronic periodontitis|K06.0 Gingival recession|K07.3 Anomalies of tooth position|K07.6 Temporomandibular joint disorders|
K08.1 Loss of teeth due to accident, extraction or local periodontal disease|K08.3 Retained dental root|K12.0 Recurrent oral aphthae`
  .split('|')
  .map((text, at) => ({ id: at + 1, text: text.trim().replace(' ', ' - ') }));
