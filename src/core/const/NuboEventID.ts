/** Names under which steps of a player's life with the game are reported to the host. */
export const NuboEventID = {
  firsttime_activated: 'firsttime_activated',
  activated_app: 'activated_app',
  completed_registration: 'completed_registration',
  login: 'login',
  tutorial_start: 'tutorial_start',
  completed_tutorial: 'completed_tutorial',
  purchase_concider: 'purchase_concider',
  purchase: 'purchase',
  purchase_cancel: 'purchase_cancel',
} as const;
