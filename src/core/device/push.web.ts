/** A browser gets no pushes. */
export const startPush = (): void => undefined;

export { madeUpPushId as pushId } from './madeUpPushId';
