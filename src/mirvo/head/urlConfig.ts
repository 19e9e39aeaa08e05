/** What is known of the published server addresses. */
export const urlConfig = {
  /** The addresses; absent until the download succeeded. */
  cgiconfigdata: undefined as Record<string, unknown> | undefined,
  /** The published configuration selects the test addresses. */
  curIsUseInnerConfig: false,
};
