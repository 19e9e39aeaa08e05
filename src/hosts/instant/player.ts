/// <reference types="facebook-instant-games" />

/** The types of the host lack this operation. */
type AppScoped = { getASIDAsync(): Promise<string> };

/** Who plays in the Instant Games host. */
export const instantPlayer = {
  getName: (): string => FBInstant.player.getName() ?? '',
  getPhoto: (): string => FBInstant.player.getPhoto() ?? '',
  /** His id for this game alone. */
  getASID: (): Promise<string> => (FBInstant.player as unknown as AppScoped).getASIDAsync(),
};
