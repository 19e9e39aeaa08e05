/** What the operator tells the players of the Android application. A page has no notices. */
export const NoticeManager = {
  /** Shows those that have not been seen yet. */
  checkShow(): void {},
};
