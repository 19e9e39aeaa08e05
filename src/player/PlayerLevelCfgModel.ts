import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';

/** A level. The shipped table writes its numbers as texts. */
interface LevelRow {
  id: number | string;
  /** Score at which the level begins; of the first level, the score at which it ends. */
  totalExp: number | string;
  /** Experience that the level takes. */
  advanceExp: number | string;
}

export interface LevelView {
  level: number;
  /** Experience within the level, of how much. */
  lastExp: number;
  upTotalExp: number;
  /** What the next level still takes; "-" at the top. */
  upNeedExp: number | '-';
  isFullLevel: boolean;
}

interface Level {
  id: number;
  begin: number;
  span: number;
}

let levels: Level[] = [];

/** Which level an experience score reaches. */
export const PlayerLevelCfgModel = {
  /** Loads the levels and tells when they are there. */
  loadPlayerLevelSetting(): void {
    loadTable<LevelRow[]>(ConstDefine.ConfigsType.PlayerScoreCfg, (rows) => {
      levels = rows.map(({ id, totalExp, advanceExp }, index) => ({
        id: Number(id),
        begin: index === 0 ? 0 : Number(totalExp),
        span: Number(advanceExp),
      }));
      MessageCenter.sendMessage(MessageIDS.MsgID_initLevel);
    });
  },

  /** Absent until the levels are loaded. */
  getPlayerShowData(score: number): LevelView | undefined {
    const reached = levels.findLast((level) => level.begin <= score) ?? levels[0];
    if (!reached) return undefined;
    const { id: level, begin, span: upTotalExp } = reached;
    if (reached === levels.at(-1)) {
      return { level, lastExp: upTotalExp, upTotalExp, upNeedExp: '-', isFullLevel: true };
    }
    const lastExp = score - begin;
    return { level, lastExp, upTotalExp, upNeedExp: upTotalExp - lastExp, isFullLevel: false };
  },
};
