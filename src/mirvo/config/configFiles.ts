import { flags } from '@/base/flags';
import { bootArgs } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { QvJsIniConfigFile } from '../storage/QvJsIniConfigFile';
import { mirvoJsIni, mirvoJsIniInner } from './mirvoJsIni';

/** The framework's configuration files. */
export interface QvConfigFiles {
  mirvocfg: QvJsIniConfigFile;
}

/** Makes them for a game. The addresses of the gateways come with the first reload. */
export function generateQvConfigFiles(gameId: number): QvConfigFiles {
  const useInner = bootArgs.isUseInnerConfig === true && flags._QV_KEEP_INNER_CONFIG_;
  mirvo.logger.info(`the default config src isUseInnerConfig: ${useInner}`);
  const source = useInner ? mirvoJsIniInner() : mirvoJsIni();
  if (source.bForceUseHttps) {
    mirvo.logger.info('cfg force open https.');
    bootArgs.httpsMode = true;
  }
  const mirvocfg = new QvJsIniConfigFile(`mirvojs.ini.${gameId}`, source);
  mirvocfg.init();
  mirvo.logger.info(`finish init config ${mirvocfg.name}`);
  return { mirvocfg };
}

export function reloadQvConfigFiles(files: QvConfigFiles): void {
  files.mirvocfg.reload();
}
