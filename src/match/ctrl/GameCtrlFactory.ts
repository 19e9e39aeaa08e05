import { GameTypes } from '@/core/const/PublicEnum';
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

const controllers: { readonly [gameType: number]: new () => GameCtrl } = {
  [GameTypes.GT_Local]: OfflineCtrl,
  [GameTypes.GT_Online]: OnlineCtrl,
  [GameTypes.GT_FriendToPlay]: FriendCtrl,
  [GameTypes.GT_PropsOnline]: PropsOnlineCtrl,
  [GameTypes.GT_MinimapPropsOnline]: MinimapPropsOnlineCtrl,
  [GameTypes.GT_Computer]: ComputerCtrl,
  [GameTypes.GT_TeamUpLocal]: TeamUpOfflineCtrl,
  [GameTypes.GT_FiveLocal]: FiveOfflineCtrl,
  [GameTypes.GT_SixLocal]: OfflineCtrl,
  [GameTypes.GT_TeamGide]: TeamDirectionCtl,
  [GameTypes.GT_TeamUpOnline]: withTeams(OnlineCtrl),
  [GameTypes.GT_TeamPropsOnline]: withTeams(PropsOnlineCtrl),
  [GameTypes.GT_MinimapOnline]: OnlineCtrl,
  [GameTypes.GT_HandGuide]: NewHandGuideCtrl,
  [GameTypes.GT_PropsLocal]: PropsOfflineCtrl,
  [GameTypes.GT_PropsComputer]: PropsComputerCtrl,
  [GameTypes.GT_TeamPropsLocal]: TeamPropsOfflineCtrl,
  [GameTypes.GT_FivePropsLocal]: FivePropsOfflineCtrl,
  [GameTypes.GT_SixPropsLocal]: PropsOfflineCtrl,
};

/** Makes the controller of a match. */
export class GameCtrlFactory {
  constructor(readonly node: GameNode) {}

  /** Null for a game type that cannot be played. */
  createCtrl(gameType: number): GameCtrl | null {
    const Controller = controllers[gameType];
    return Controller ? new Controller() : null;
  }
}
