/** With what is selected in it: a field that selects its text at the focus would lose it to the next key. */
export function typingPlace(): () => void {
  const field = document.activeElement;
  if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return () => {};
  const { selectionStart, selectionEnd } = field;
  return () => {
    field.focus();
    // an e-mail address has no selection
    if (selectionStart !== null) setTimeout(() => field.setSelectionRange(selectionStart, selectionEnd));
  };
}
