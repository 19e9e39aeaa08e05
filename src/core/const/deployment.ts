/** Addresses and ids that differ from one installation to the next; the boot script fills them. */
export const deployment = {
  /** Remote configuration of the messenger mini-game. */
  RemoteCfgFile: '',
  /** Picture of the share dialog. */
  ShareImageUrl: '',
  /** Terms of service, opened in a web view. */
  termsOfServiceUrl: 'termsofservice1.html',
  /** Named in the about window. */
  supportEmail: 'support@tarvo-world.example',
  /** Begins the testers' commands in the chat's input; empty switches them off. */
  chatCommandWord: 'PaxiDurne',
  /** Site of the addresses that stand for computer players' avatars. */
  computerAvatarSite: '',
  /** Channel of the Instant Games build. */
  instent_game_channel_id: '4520001',
  /** Channel of the Android package. */
  native_package_channel_id: '4520002',
};
