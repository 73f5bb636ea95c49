import { Button } from '#/core/ui/Button';

/** Sends a sign-in form. While that runs a spinner stands in place of its text. */
export const SubmitButton = ({ text, busy, onPress }: { text: string; busy: boolean; onPress: () => void }) => (
  <Button kind="brand" text={busy ? '' : text} label={text} busy={busy} onPress={onPress} />
);
