import { Image, type ImageSourcePropType, Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { font, look } from '#/core/ui/look';
import coin from '#img/gemrul.png';
import logo from '#img/ravikaico.jpg';

type Props = {
  /** Nothing as long as the balance isn't known. */
  saldoDompi?: number;
  saldoTikro?: number;
  saldoDompiHistory?: (balance?: number) => void;
  saldoTikroHistory?: (balance?: number) => void;
};

/** The wallet's balance and the coins', each opening its history. */
export const BalanceCards = ({ saldoDompi, saldoTikro, saldoDompiHistory, saldoTikroHistory }: Props) => (
  <View style={styles.row}>
    <Card title="Saldo Dompi" picture={logo} balance={saldoDompi} onPress={saldoDompiHistory} />
    <Card title="Saldo Tikro" picture={coin} balance={saldoTikro} onPress={saldoTikroHistory} />
  </View>
);

type CardProps = { title: string; picture: ImageSourcePropType; balance?: number; onPress?: (balance?: number) => void };

const Card = ({ title, picture, balance, onPress }: CardProps) => (
  <Pressable role="button" style={styles.card} onPress={() => onPress?.(balance)}>
    <View style={styles.heading}>
      <Image source={picture} style={styles.picture} />
      <Text style={styles.title}>{title}</Text>
    </View>
    <Text style={styles.balance} numberOfLines={1} adjustsFontSizeToFit>
      {`Rp ${balance === undefined ? '-' : plainCurrency(balance, 2)}`}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, padding: look.margin, borderRadius: look.cardRadius, backgroundColor: look.white },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  picture: { width: 28, height: 28, borderRadius: look.round, backgroundColor: look.white },
  title: font.small,
  balance: { ...font.strong, marginTop: 4 },
});
