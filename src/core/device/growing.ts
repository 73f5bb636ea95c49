/** A field of several lines that is as high as its text: on a phone it always is. */
export const growing = {};
