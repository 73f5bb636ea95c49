import type { ReactNode } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { tglSingkatID } from '#/core/format/dates';
import { Icon } from '#/core/ui/Icon';
import { badge, font, look } from '#/core/ui/look';
import bpjs from '#img/bpjs.png';
import man from '#img/l_dewasa.png';
import woman from '#img/p_dewasa.png';
import satusehat from '#img/satusehat.png';

import { ageOf } from './age';
import type { Patient } from './patient';

/** Who a patient is, at a glance. */
export const CardPasien = ({ data: { pastgllahir, pasid_satusehat, pasjk, pasrm, pasnama, pasalamat, ...data } }: { data: Patient }) => (
  <View>
    <View style={styles.head}>
      <Text style={styles.birth}>{tglSingkatID(pastgllahir) || '-'}</Text>
      {pasid_satusehat !== '' && (
        <>
          <Text style={font.small}>Terhubung</Text>
          <Image source={satusehat} resizeMode="contain" accessible={false} style={styles.logo} />
        </>
      )}
    </View>
    <View style={styles.body}>
      <View style={styles.who}>
        <Image source={pasjk === 'Laki-laki' ? man : woman} resizeMode="contain" accessible={false} style={styles.picture} />
        <Text style={styles.age}>{pastgllahir ? `${ageOf(pastgllahir).tahun} Thn` : '-'}</Text>
      </View>
      <View style={styles.facts}>
        <Text style={styles.number}>{pasrm || '-'}</Text>
        <Text style={font.strong}>{pasnama || '-'}</Text>
        <Fact text={data.bpjs}>
          <Image source={bpjs} resizeMode="contain" accessible={false} style={styles.insurer} />
        </Fact>
        <Fact text={pasalamat}>
          <Icon name="map-marker-alt" size={16} />
        </Fact>
        <Fact text={data.wa}>
          <Icon name="phone" size={16} color={look.danger} />
        </Fact>
      </View>
    </View>
  </View>
);

const Fact = ({ text, children }: { text: string; children: ReactNode }) => (
  <View style={styles.fact}>
    {children}
    <Text style={[font.small, styles.grow]}>{text || '-'}</Text>
  </View>
);

const styles = StyleSheet.create({
  head: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 8, borderBottomWidth: 1, borderBottomColor: look.line },
  birth: { ...font.small, flex: 1 },
  logo: { width: 60, height: 20 },
  body: { flexDirection: 'row', gap: 12, paddingTop: 12 },
  who: { width: 64, alignItems: 'center', gap: 4 },
  picture: { width: 60, height: 60 },
  age: { ...font.small, fontWeight: 'bold', color: look.deep },
  facts: { flex: 1, gap: 4 },
  number: { ...badge, alignSelf: 'flex-start' },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  insurer: { width: 56, height: 16 },
  grow: { flex: 1 },
});
