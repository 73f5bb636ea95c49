import { takeNumber } from '#/core/ui/dialog/ScannedCodes';
import { Stepper } from '#/core/ui/form/Stepper';
import { finishTyping } from '#/core/ui/form/typing';
import { useTyped } from '#/core/ui/form/useTyped';

type Props = {
  /** The item's name, for those who don't see the row. */
  name: string | null;
  value: string;
  stepsOff?: boolean;
  typingOff?: boolean;
  onStep: (by: 1 | -1) => void;
  /** Takes what was typed. Says no when it refuses it. */
  onDone: (text: string) => boolean;
};

/** One less, the quantity itself, one more. While the cashier types, the box shows the typed text. It counts when the box is left. */
export const QuantitySteps = ({ name, value, stepsOff = false, typingOff = false, onStep, onDone }: Props) => {
  const { typed, type, finish } = useTyped((typing) => takeNumber(typing, 8, onDone));
  return (
    <Stepper
      name={name ?? ''}
      stepsOff={stepsOff}
      onStep={(by) => {
        if (finishTyping()) onStep(by);
      }}
      editable={!typingOff}
      // room for a scanned code
      maxLength={40}
      value={typed ?? value.replace(/\.0+$/, '')}
      onChangeText={type}
      onBlur={() => void finish()}
    />
  );
};
