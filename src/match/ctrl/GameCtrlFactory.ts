import { type GameMode, modeOf, type Way } from '@/core/const/gameModes';
import type { GameNode } from '@/engine';
import { FriendCtrl } from '../online/FriendCtrl';
import { MinimapPropsOnlineCtrl } from '../online/MinimapPropsOnlineCtrl';
import { OnlineCtrl } from '../online/OnlineCtrl';
import { PropsOnlineCtrl } from '../online/PropsOnlineCtrl';
import { withTeams } from '../online/withTeams';
import { FivePropsOfflineCtrl } from '../power/rules/FivePropsOfflineCtrl';
import { PropsComputerCtrl } from '../power/rules/PropsComputerCtrl';
import { PropsOfflineCtrl } from '../power/rules/PropsOfflineCtrl';
import { TeamPropsOfflineCtrl } from '../power/rules/TeamPropsOfflineCtrl';
import { NewHandGuideCtrl } from '../power/tutorial/NewHandGuideCtrl';
import { TeamDirectionCtl } from '../team/TeamDirectionCtl';
import { ComputerCtrl } from './ComputerCtrl';
import { FiveOfflineCtrl } from './FiveOfflineCtrl';
import type { GameCtrl } from './GameCtrl';
import { OfflineCtrl } from './OfflineCtrl';
import { TeamUpOfflineCtrl } from './TeamUpOfflineCtrl';

/** The rules of each way to play; with items they are others. */
const rules: Readonly<Record<Way, (mode: GameMode) => new () => GameCtrl>> = {
  friends: () => FriendCtrl,
  online({ items, board, team }) {
    const Rules = !items ? OnlineCtrl : board === 'small' ? MinimapPropsOnlineCtrl : PropsOnlineCtrl;
    return team ? withTeams(Rules) : Rules;
  },
  computer: ({ items }) => (items ? PropsComputerCtrl : ComputerCtrl),
  tutorial: ({ team }) => (team ? TeamDirectionCtl : NewHandGuideCtrl),
  local({ items, board, team }) {
    if (team) return items ? TeamPropsOfflineCtrl : TeamUpOfflineCtrl;
    if (board === 'five') return items ? FivePropsOfflineCtrl : FiveOfflineCtrl;
    return items ? PropsOfflineCtrl : OfflineCtrl;
  },
};

/** Makes the controller of a match. */
export class GameCtrlFactory {
  constructor(readonly node: GameNode) {}

  /** Null for a game type that cannot be played. */
  createCtrl(gameType: number): GameCtrl | null {
    const mode = modeOf(gameType);
    return mode.way ? new (rules[mode.way](mode))() : null;
  }
}
