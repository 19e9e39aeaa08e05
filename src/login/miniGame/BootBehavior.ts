/*
 * Boots the game in the mini-game host by storing a configuration and the launch parameters and by
 * offering a share. The global onGameBoot looks up the registered behavior and awaits onBoot,
 * which fills ConfigData first and then BootOptionData. The remote configuration is tried before
 * the packaged one. In the Instant Games host onBoot returns 0 at once and stores nothing.
 */
import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LocalConfigLoader } from '@/core/config/LocalConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { platform } from '@/mirvo/platform';
import { BootOptionData, readLaunchOptions } from './BootOptionData';
import { ConfigData, type MiniGameConfig } from './ConfigData';

const { ParamType, ShareType, InteractMode, LocalCfgFile } = ConstDefine;
const log = (text: string) => MirvoFacade.getLogger().info(text);

/** Prepares the game inside the messenger's mini-game host, before its first scene. */
export class BootBehavior extends BehaviorBase {
  readonly remoteCfgFile = deployment.RemoteCfgFile;
  readonly localCfgFile = LocalCfgFile;

  constructor() {
    super('BootBehavior');
  }

  /** The game starts also when a step fails. */
  async onBoot(): Promise<number | undefined> {
    if (host.isInstantGame()) return 0;
    if (!platform.miniGame) throw new Error('only the mini-game host of the messenger boots the game');
    log('BootBehavior onBoot Call');
    try {
      ConfigData.setConfigDataObject(await this.loadConfig());
      await Promise.all([this.takeLaunchOptions(), this.offerShare()]);
    } catch (error) {
      log(`error ouccur ${error}`);
    }
    return undefined;
  }

  private async loadConfig(): Promise<MiniGameConfig> {
    log(`remote config ${this.remoteCfgFile}`);
    try {
      // The await matters: without it a rejected download would leave this try block unseen, and
      // the local file would never be loaded.
      return await download(this.remoteCfgFile);
    } catch (error) {
      log(`load remote config file failed: ${error}, now load local config file`);
      // The loader gets the name without its ending, so "abc.json" would be passed as "abc".
      return LocalConfigLoader.loadConfig<MiniGameConfig>(this.localCfgFile.replace(/\.json$/, ''));
    }
  }

  private async takeLaunchOptions(): Promise<void> {
    const launch = platform.miniGame?.getLaunchOptions?.();
    if (launch) BootOptionData.setBootOptionData(readLaunchOptions(launch));
  }

  private async offerShare(): Promise<void> {
    const query = `ParamType=${ParamType.PelmMina}&ShareType=${ShareType.Pelm}&InteractMode=${InteractMode.LinkClick}`;
    // The title and icon are read inside the callback, so a share shows what ConfigData holds at
    // that moment, or empty texts if it holds none.
    platform.miniGame?.offerShare?.(() => {
      log(`share ${query}`);
      return { title: ConfigData.getCommonShareTitle(), imageUrl: ConfigData.getCommonShareIcon(), query };
    });
  }
}

function download(url: string): Promise<MiniGameConfig> {
  return new Promise((resolve, reject) => {
    platform.request({ url }, ({ status, text, failure }) => {
      if (status !== 200) reject(new Error(String(failure ?? status)));
      else
        try {
          // A text that is not JSON throws here, inside the callback, where the promise would not
          // notice it; the catch turns it into a rejection, which leads loadConfig to the local
          // file.
          resolve(JSON.parse(text));
        } catch (error) {
          reject(error);
        }
    });
  });
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    BootBehavior: BootBehavior;
  }
}
// Runs when the module is loaded, so it has to be imported before onGameBoot is called; otherwise
// the lookup finds no behavior.
LogicUnitManager.register('BootBehavior', BootBehavior);

/** The shell of the mini-game host calls it before the game starts. */
async function onGameBoot(): Promise<number | undefined> {
  const behavior = LogicUnitManager.getBehavior<BootBehavior>('BootBehavior');
  if (!behavior) throw new Error('onGameBoot,BootBehavior is null');
  return behavior.onBoot();
}
Reflect.set(globalThis, 'onGameBoot', onGameBoot);
