import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalKey, LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { isShowVersion } from '@/core/util/Version';

/** Switches of the two builds. */
interface Builds {
  IsOpenFB: boolean;
  IsOpenAPK: boolean;
}

interface SmallBoardEntry extends Builds {
  ShowVersion: string;
  /** The hint comes after so many games. */
  bubbleTips?: Builds & { GameCount: number };
}

const isOpen = ({ IsOpenFB, IsOpenAPK }: Builds) => (host.isInstantGame() ? IsOpenFB : IsOpenAPK);

/** Whether a player with some practice has not found the small board yet. */
export function isSmallBoardHintDue(): boolean {
  const entry = CommonCfgModel.getCommonDataByKey<SmallBoardEntry>('NewMiniGameEntry');
  const hint = entry?.bubbleTips;
  if (!hint || !isOpen(entry) || !isOpen(hint) || !isShowVersion(entry.ShowVersion)) return false;
  const hasPlayed = LocalManager.getString(LocalKey.ClickMiniGameButtom, true) !== null;
  return !hasPlayed && DataModelManager.getModel('PersonalInfoModel').AllTotal >= hint.GameCount;
}
