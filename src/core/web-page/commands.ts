/** What a page can ask for, and whether any page may. */
const commands = {
  onBackPress: 'any',
  closeWebview: 'any',
  addEventListener: 'own',
  removeEventListener: 'own',
  getStatusBackRN: 'own',
  setDisableBackRN: 'own',
  setEnableBackRN: 'own',
  screenCetak: 'own',
  onSaveFile: 'own',
  onModalImagePicker: 'own',
  onModalImagePickerMarker: 'own',
  onOrigin: 'own',
  onGetTimezoneOffset: 'own',
  onGetCurrentPosition: 'own',
  openExternalLink: 'own',
} as const;

export type Command = keyof typeof commands;

/** A message is a command's name in any letter case, a colon and a payload. Nothing for a text that this page may not send. */
export function readMessage(text: string, fromOwnPage: boolean): { command: Command; payload: string } | undefined {
  const [, name, payload = ''] = /^(\w+):([^]*)$/.exec(text) ?? [];
  const command = (Object.keys(commands) as Command[]).find((one) => one.toLowerCase() === name?.toLowerCase());
  if (!command || (commands[command] === 'own' && !fromOwnPage)) return undefined;
  return { command, payload };
}
