/** Asks players to update an installed application. A page is always the newest. */
export const UpgradeCfgModel = {
  checkVersion(): void {},
};
