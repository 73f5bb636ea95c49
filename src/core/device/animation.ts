/** Animations run beside the program, so that a busy till still fades smoothly. */
export const nativeDriver = true;
