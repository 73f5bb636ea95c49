import { Text, type TextProps } from 'react-native';

import { look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';

// a sentence may end right behind an address
const address = /((?:https?:\/\/|www\.)\S*[^\s.,;:!?)"'])/i;

/** A text whose web addresses open in the browser. */
export const LinkedText = ({ text, ...props }: TextProps & { text: string }) => (
  <Text {...props}>
    {text.split(address).map((part, at) =>
      at % 2 ? (
        <Text
          key={at}
          role="link"
          style={{ color: look.deep, textDecorationLine: 'underline' }}
          onPress={() => void openExternalBrowser(part)}
        >
          {part}
        </Text>
      ) : (
        part
      ),
    )}
  </Text>
);
