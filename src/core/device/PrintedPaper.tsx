/** A phone prints on paper. */
export const PrintedPaper = () => null;
