import type { Navigation } from '#/core/navigation/types';
import { Button, type ButtonProps } from '#/core/ui/Button';

type Props = {
  navigation: Pick<Navigation, 'navigate'>;
  /** The outlet that the order was placed at. */
  appid: string | null;
  patient: { uid: number | null; nama_lengkap: string | null; logo: string | null } | null;
  /** Only the icon, where other buttons need the room. */
  small?: boolean;
  style?: ButtonProps['style'];
};

/** Leads to the chat with the customer of an order. */
export const AskPatient = ({ navigation, appid, patient, small = false, style }: Props) => (
  <Button
    place="row"
    icon={small ? 'comments' : 'comment-medical'}
    text={small ? '' : 'Tanya Pasien'}
    label="Tanya Pasien"
    style={style}
    onPress={() => {
      const { uid, nama_lengkap, logo } = patient ?? {};
      navigation.navigate('menuChatDetail', { appid: appid ?? '', userid: uid ?? '', pasien: { nama_lengkap: nama_lengkap ?? '', logo } });
    }}
  />
);
