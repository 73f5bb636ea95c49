/*
 * Collects three document numbers, a scan for each, and the consent. Text goes through `fields`,
 * while a picked scan and the checkbox call `change` directly, because their values are no
 * strings. Nothing is checked here: `complaint` asks for the numbers, the scans and the consent
 * when the form is sent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { joinUrl } from '#/core/server/post';
import { site } from '#/core/stage/config';
import { LabeledTextInput } from '#/core/ui/form/LabeledTextInput';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';

import { fields, type PageProps } from './page';
import { ScanField } from './ScanField';

/**
 * A text inside a text, so that it wraps with the sentence around it. The path is joined to the
 * configured `site.url`, and the press does not wait for the browser.
 */
const Link = ({ text, path }: { text: string; path: string }) => (
  <Text role="link" style={styles.link} onPress={() => void openExternalBrowser(joinUrl(site.url, path))}>
    {text}
  </Text>
);

/** What proves that the doctor may practise. */
export const LicencePage = ({ form, change }: PageProps) => {
  // The inputs of this page get no `next`: a scan field follows each number, and the keyboard has
  // nowhere to lead.
  const field = fields(form, change);
  return (
    <>
      <LabeledTextInput placeholder="Nomor KTP" keyboardType="number-pad" numberOnly maxLength={20} {...field('noktp')} />
      <ScanField title="Upload Scan KTP" scan={form.fileKtp} onPick={(fileKtp) => change({ fileKtp })} />
      <LabeledTextInput placeholder="Nomor Surat Tanda Registrasi (STR)" autoCapitalize="characters" {...field('nostr')} />
      <ScanField title="Upload Scan No STR" scan={form.fileStr} onPick={(fileStr) => change({ fileStr })} />
      <LabeledTextInput placeholder="Nomor Surat Izin Praktik (SIP)" autoCapitalize="characters" {...field('nosip')} />
      <ScanField title="Upload Scan No SIP" scan={form.fileSip} onPick={(fileSip) => change({ fileSip })} />
      <View style={styles.consent}>
        <Pressable
          role="checkbox"
          aria-checked={form.agree}
          aria-label="Saya menyetujui Syarat dan Ketentuan beserta Kebijakan Privasi"
          style={styles.box}
          onPress={() => change({ agree: !form.agree })}
        >
          <Icon
            type="MaterialCommunityIcons"
            name={form.agree ? 'checkbox-marked' : 'checkbox-blank-outline'}
            size={26}
            color={look.brand}
          />
        </Pressable>
        <Text style={styles.sentence}>
          Dengan Ini Saya Menyetujui <Link text="Syarat dan Ketentuan" path="syarat-dan-ketentuan" /> Beserta{' '}
          <Link text="Kebijakan Privasi" path="privacy" /> Yang Berlaku.
        </Text>
      </View>
    </>
  );
};

/**
 * `box` takes its size from `look.touch` and not from the icon of 26, so the area to press does
 * not depend on the drawing; `flex: 1` lets the sentence wrap in the width that is left.
 */
const styles = StyleSheet.create({
  consent: { flexDirection: 'row', alignItems: 'center' },
  box: { width: look.touch, minHeight: look.touch, marginLeft: -9, alignItems: 'center', justifyContent: 'center' },
  sentence: { ...font.body, flex: 1, lineHeight: 23 },
  link: { color: look.deep, textDecorationLine: 'underline' },
});
