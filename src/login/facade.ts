import { flags } from '@/base/flags';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { environment } from '@/engine';
import { isInApp } from '@/hosts/android/bridge';
import { requestRemoteUrlConfig } from '@/mirvo/config/remoteConfig';
import { LoginChannel } from '@/mirvo/const/account';
import { mirvo } from '@/mirvo/head/mirvo';
import { LOGGING_LEVEL } from '@/mirvo/log/QvLogger';
import { MirvoFacade, provideServices, setUpCore } from '@/mirvo/MirvoFacade';
import { settings } from '@/mirvo/settings';

const GAME = 452;
/** How long a web service may take, in ms. */
const PATIENCE = 5000;
/** The game's number at the script-error service, and the ms between two of its uploads. */
const ERROR_PROJECT = 22;
const ERROR_INTERVAL = 10000;

const { CLIENT_TYPE, GAME_VERSION } = ConstDefine;

setUpCore((core) => {
  const isWeb = host.isInstantGame();
  const { instent_game_channel_id, native_package_channel_id } = deployment;
  const channel = Number(isWeb ? instent_game_channel_id : native_package_channel_id);
  const isUseInnerConfig = flags._QV_KEEP_INNER_CONFIG_ && deployment.build_is_used_inner_config;
  const level = deployment.is_connect_fb_test_server ? LOGGING_LEVEL.debug : LOGGING_LEVEL.info;
  mirvo.logger.setLogLevel?.(level);
  MirvoFacade.getLogger().setLogLevel(level);
  flags._QV_COMPILE_IN_WEB_ = isWeb;
  core.initialize(GAME, {
    customBootArgs: { ...(isInApp() && { eLoginChannel: LoginChannel.ovra }), isUseInnerConfig },
    nVersionChannel: channel,
    strGameVersion: Version.Current.VersionName,
    nGameVersionCode: Version.getGameVerValue(),
    cgiMaxWaitTime: PATIENCE,
  });
  if (core.hasHost()) requestRemoteUrlConfig();
  DataModelManager.getModel('SessionModel').curIsUseInnerConfig = isUseInnerConfig;
  core.playerInfo.channelid = channel;
  if (isInApp()) core.playerInfo.clienttype = environment.system === 'ios' ? 13 : CLIENT_TYPE.APP_ANDROID;
  // Who never gets as far as the login is missed only if his game tells why.
  if (core.hasHost()) MirvoFacade.setupGrelmInit();
});

const isClient = (type: number) => MirvoFacade.getCore().playerInfo.clienttype === type;

const services = {
  /** The running version, as in "2.2.8". */
  getVersionNumber: (): string => Version.Current.VersionName,

  /** Leaves the Instant Games host; in the application it leads to the login. */
  quitGame(): void {
    if (host.isInstantGame()) host.quit();
    else if (isInApp()) SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name);
  },

  /** Notes the name and the picture under which the servers show the player. */
  setMirvoPlayerName(name: string, headUrl: string): void {
    const player = MirvoFacade.getCore().getSelfInfoData();
    if (name) player.nickname = name;
    if (headUrl) player.imageURL_40 = headUrl;
    // Signed addresses of pictures open more than the picture.
    MirvoFacade.getLogger().info(`setMirvoPlayerName name = ${name} headUrl = ${headUrl.split('?')[0]}`);
  },

  /** From now on script errors are reported, as those of who is logged in now. */
  setupGrelmInit(): void {
    const core = MirvoFacade.getCore();
    core.PlatAPI.setupGrelm({
      id: ERROR_PROJECT,
      url: settings.scriptErrorUrl,
      getuin: () => core.playerInfo.uin,
      msgprefix: () => `BrimoH5:${core.playerInfo.toBrimoIdentString()},${GAME_VERSION}:`,
      submit: (url) => core.report(encodeURI(url)),
      uploadMinInterval: ERROR_INTERVAL,
    });
    MirvoFacade.getLogger().info('the script-error reporter is ready');
  },

  isZpGamePack: (): boolean => isClient(CLIENT_TYPE.MINI_ZP),
  isAppGamePack: (): boolean => isClient(CLIENT_TYPE.APP_ANDROID),
  isVantryBuyGamePack: (): boolean => isClient(CLIENT_TYPE.MINI_VANTRYBUY),
};

type Services = typeof services;

declare module '@/mirvo/MirvoFacade' {
  interface GameServices extends Services {}
}
provideServices(services);
