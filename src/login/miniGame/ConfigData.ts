/** What the messenger's mini-game shows when it is shared. */
export interface MiniGameConfig {
  str?: { title?: string; playInvite?: string };
  url?: { icon?: string; inviteIcon?: string };
}

let config: MiniGameConfig | undefined;

/** The configuration of the mini-game; there is none in other builds. */
export const ConfigData = {
  setConfigDataObject(object: MiniGameConfig): void {
    config = object;
  },
  getConfigDataObject: (): MiniGameConfig | undefined => config,
  getCommonShareTitle: (): string => config?.str?.title ?? '',
  getCommonShareIcon: (): string => config?.url?.icon ?? '',
};
