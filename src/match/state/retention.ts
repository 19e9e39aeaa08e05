import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { world } from '@/engine';
import { AbTestModel } from '@/login/AbTestModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { RoomCfgModel, type RoomRow } from '../online/RoomCfgModel';
import type { GameInfoModel } from './GameInfoModel';

/** Games up to which a player of group "B" is still offered the chest, beyond those that open it. */
const CHEST_MARGIN = 3;

interface Counts {
  TarvoTestATimes?: number;
  TarvoTestAGameTimes?: number;
  TarvoTestBTimes?: number;
}

const playRecord = () => DataModelManager.getModel('GameLocalRecordModel');

/** Everything that the offer depends on. */
function situation() {
  const counts = CommonCfgModel.getCommonDataByKey<Counts>('TarvoTestRetainUser');
  const { ClassicTotal: classic, PowerTotal: power } = DataModelManager.getModel('PersonalInfoModel');
  return {
    type: AbTestModel.getAbTestType(ConstDefine.AbTestId.UserRetention),
    classic,
    power,
    played: classic + power,
    /** Games of the other mode up to which it is offered, and how often. */
    newcomerGames: counts?.TarvoTestATimes ?? 0,
    showings: counts?.TarvoTestAGameTimes ?? 0,
    shown: playRecord().getRetainUserTiemsForA(),
    /** Games that open the chest. */
    chestGames: counts?.TarvoTestBTimes ?? 0,
    hasChest: playRecord().getRetainUserTreasureChest(),
  };
}

/** Whether the player is made an offer to stay now. */
export function isRetentionOfferDue(game: GameInfoModel): boolean {
  const now = situation();
  MirvoFacade.getLogger().info(`isCanShowABtestPanel ${JSON.stringify(now)}`);
  if (now.type === 'A') return isModeOffered(game, now);
  return (
    SceneManager.isInMatch() &&
    game.isShowABTestGame() &&
    isChestAhead(now) &&
    (!game.isFinishGame || now.played >= now.chestGames)
  );
}

/** The room of the mode that the player hardly knows, at a stake that suits his coins. */
export function unknownRoom({ gameType, playerNum }: GameInfoModel): RoomRow | undefined {
  const { GT_Online: classic, GT_PropsOnline: power } = GameTypes;
  const { ClassicTotal, PowerTotal } = DataModelManager.getModel('PersonalInfoModel');
  const isClassicNew = SceneManager.isInMatch() ? gameType !== classic : PowerTotal > 0 && ClassicTotal === 0;
  const mode = isClassicNew ? classic : power;
  const players = SceneManager.isInMatch() ? playerNum : ConstDefine.PLAYER_TWO;
  return RoomCfgModel.getRoomDatas(mode, players)?.[RoomCfgModel.getRoomLevel(mode, players, ownCoins())];
}

type Situation = ReturnType<typeof situation>;

/** Group "A" is offered the mode that it has hardly played. */
function isModeOffered(game: GameInfoModel, now: Situation): boolean {
  if (now.newcomerGames === 0 || now.shown > now.showings) return false;
  if ((unknownRoom(game)?.minbean ?? 0) > ownCoins()) return false;
  if (!SceneManager.isInMatch()) {
    const isLobby = SceneManager.getcurSceneName() === SceneManager.getSelectScene();
    return isLobby && (now.power === 0 || now.classic === 0);
  }
  if (game.isPrivateRoom() || game.isFinishGame) return false;
  return (
    (game.gameType === GameTypes.GT_Online && now.power <= now.newcomerGames) ||
    (game.gameType === GameTypes.GT_PropsOnline && now.classic <= now.newcomerGames)
  );
}

/** Group "B" is told that a chest waits after some games. */
function isChestAhead({ chestGames, played, hasChest }: Situation): boolean {
  return chestGames > 0 && played < chestGames + CHEST_MARGIN && !hasChest;
}

/** Shows the offer; after a finished match it asks for the chest instead. */
export function showRetentionOffer(game: GameInfoModel): void {
  const now = situation();
  const parent = SceneManager.isInMatch() ? world.scene?.findDeep('TopUI') : null;
  const show = () => UIManager.getInstance().ShowWindow(windowID.WindowID_AlertForABtest, [now.type], parent);
  if (now.type === 'A') {
    show();
    playRecord().setRetainUserTiemsForA();
    return;
  }
  const { chestGames, played } = now;
  const chest = DataModelManager.getModel('BackpackDataModel');
  chest.progress = played;
  chest.condition = chestGames;
  if (!isChestAhead(now)) return;
  if (game.isFinishGame) {
    if (played >= chestGames) chest.requestChest();
    return;
  }
  // A match under way does not count yet.
  chest.progress = Math.min(played, chestGames - 1);
  show();
}
