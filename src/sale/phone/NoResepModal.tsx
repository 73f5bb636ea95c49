import { useState } from 'react';

import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { Field } from '#/core/ui/form/Field';

type Props = {
  isVisible: boolean;
  value: string;
  placeholder?: string;
  /** The back button, or a tap beside the window. */
  onBackButtonPress: () => void;
  onSubmit: (text: string) => void;
};

const title = 'Tulis No. Resep';

/** Asks for the number of the sale's prescription. */
export const NoResepModal = ({ isVisible, onBackButtonPress, ...form }: Props) => {
  const { phase } = useShownDialog(isVisible, 100);
  return (
    <Popup phase={phase} label={title} onPressOutside={onBackButtonPress} onBack={onBackButtonPress}>
      <Form {...form} />
    </Popup>
  );
};

/** Lives as long as the window is open: each time it starts with the current number. */
const Form = ({ value, placeholder = 'No. Resep', onSubmit }: Pick<Props, 'value' | 'placeholder' | 'onSubmit'>) => {
  const [text, setText] = useState(value);
  return (
    <DialogCard title={title} buttons={[{ text: 'Simpan', kind: 'go', onPress: () => onSubmit(text) }]}>
      <Field
        placeholder={placeholder}
        autoFocus
        autoCapitalize="sentences"
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => onSubmit(text)}
      />
    </DialogCard>
  );
};
