import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { Stepper } from '#/core/ui/Stepper';
import { finishTyping, setTyping } from '#/core/ui/typing';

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
  const [typed, setTyped] = useState<string>();
  const text = useRef<string>(undefined);
  const type = (next: string | undefined) => {
    text.current = next;
    setTyped(next);
    setTyping(next === undefined ? undefined : finish);
  };
  const finish = (): boolean => {
    const done = text.current;
    if (done === undefined) return true;
    type(undefined);
    return onDone(done);
  };
  // a screen that closes takes its box along without leaving it first
  const finishAtEnd = useEffectEvent(finish);
  useEffect(() => () => void finishAtEnd(), []);
  return (
    <Stepper
      name={name ?? ''}
      stepsOff={stepsOff}
      onStep={(by) => {
        if (finishTyping()) onStep(by);
      }}
      editable={!typingOff}
      maxLength={5}
      value={typed ?? value.replace('.00', '')}
      onChangeText={type}
      onBlur={() => void finish()}
    />
  );
};
