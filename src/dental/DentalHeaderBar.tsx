import type { Navigation } from '#/core/navigation/types';
import { HeaderCustom } from '#/core/ui/HeaderCustom';

type Props = { navigation: Navigation; title: string; onBack?: () => void };

/** The white bar of the dental screens. */
export const DentalHeaderBar = ({ navigation, title, onBack = () => navigation.goBack() }: Props) => (
  <HeaderCustom navigation={navigation} title={title} backButtonCustom backButtonOnpress={onBack} light notifOrderChatVisible={false} />
);
