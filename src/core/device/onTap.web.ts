/** A browser puts it there only after the click, when it was in a selected text. */
export const onTap = (run: () => void): object => ({ onClick: () => void setTimeout(run) });
