/** A browser tells its pages' connections itself. */
export const onConnectionDoubtful = (_run: () => void): void => undefined;

export const isOffline = (): boolean => !navigator.onLine;
