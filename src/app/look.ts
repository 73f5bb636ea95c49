/** Seen by those who test a build; it must not hide what lies below. */
export const badge = { fontSize: 10, borderRadius: 8, backgroundColor: 'rgba(255, 184, 69, 0.5)' };
