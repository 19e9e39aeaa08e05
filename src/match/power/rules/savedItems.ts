import { ConstDefine } from '@/core/const/ConstDefine';
import { type Held, itemKind, itemKinds, keptItems } from '@/core/const/itemKinds';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { SavedGame } from '../../save/records';
import type { GameInfoModel } from '../../state/GameInfoModel';
import type { BoardItem } from '../../state/Match';
import type { PlayerInfoModel } from '../../state/PlayerInfoModel';

/** The items of a saved match. Stored: never rename a member. */
export interface SavedItems {
  LocalPropsTipsSwitch: number;
  ItemPosInfo: BoardItem[];
  specialPoint: number[];
  GameRound: number;
  playerNum: number;
  LastPrposDiceCount: number;
  ShowGoldPointAni: boolean;
}

/** What one player holds, in set-up order. */
export interface SavedStock extends Partial<Record<Held, number>> {
  AvoidKickSwitch: boolean;
  PlayerRound: number;
}

export interface SavedPowerGame extends SavedGame {
  propsInfo?: SavedItems;
  playersPropsInfo?: SavedStock[];
}

const { LuckyNumData } = ConstDefine.PropsType;

/** The counters of what players keep, each with what `countOf` gives. */
const countsOf = (countOf: (held: Held) => number): Partial<Record<Held, number>> =>
  Object.fromEntries(keptItems.map((kind) => itemKinds[kind].held).map((held) => [held, countOf(held)]));

/** The items on the board, as the models know them. */
function itemsOnBoard({ specialPropsPoint }: PlayerInfoModel): BoardItem[] {
  return specialPropsPoint.keys().map((square) => {
    const kind = specialPropsPoint.get(square) ?? LuckyNumData;
    return { ItemPos: square, ItemType: kind, ItemID: kind };
  });
}

/** Adds the items to a match that is being saved. */
export function saveItems(saved: SavedGame, game: GameInfoModel, roster: PlayerInfoModel): SavedPowerGame {
  // Until the tokens have appeared the items lie in the list only.
  if (roster.specialPropsPoint.size > 0) game.ItemPosInfo = itemsOnBoard(roster);
  return {
    ...saved,
    propsInfo: {
      LocalPropsTipsSwitch: game.LocalPropsTipsSwitch,
      ItemPosInfo: game.ItemPosInfo,
      specialPoint: [...roster.specialPoint],
      GameRound: roster.GameRound,
      playerNum: game.playerNum,
      LastPrposDiceCount: game.LastPrposDiceCount,
      ShowGoldPointAni: roster.ShowGoldPointAni,
    },
    playersPropsInfo: Array.from({ length: game.playerNum }, (_, index) => {
      const player = roster.getPlayer(roster.GetSeatId(index));
      return {
        AvoidKickSwitch: player?.AvoidKickSwitch ?? false,
        PlayerRound: player?.PlayerRound ?? 0,
        ...countsOf((held) => player?.[held] ?? 0),
      };
    }),
  };
}

/** The items of a stored match; absent when it was left before it had any, or they are damaged. */
export function readItems(
  { propsInfo }: SavedPowerGame,
  { gridRoundCount }: GameInfoModel,
): SavedItems | undefined {
  const isSquare = (square: unknown) => isCount(square) && square < gridRoundCount;
  const items = propsInfo?.ItemPosInfo;
  const isSound =
    Array.isArray(items) &&
    items.length > 0 &&
    items.every(({ ItemPos, ItemID }) => isSquare(ItemPos) && itemKind(ItemID) !== undefined);
  if (propsInfo && isSound) {
    return {
      ...propsInfo,
      specialPoint: items.map(({ ItemPos }) => ItemPos),
      GameRound: countOr0(propsInfo.GameRound),
      LastPrposDiceCount: countOr0(propsInfo.LastPrposDiceCount),
    };
  }
  MirvoFacade.getLogger().error('the items of a saved game are missing or damaged');
  return undefined;
}

/** What a player of a stored match holds; nothing where that is damaged. */
export function readStock({ playersPropsInfo }: SavedPowerGame, index: number): SavedStock | undefined {
  const stock = Array.isArray(playersPropsInfo) ? playersPropsInfo[index] : undefined;
  if (!stock) return undefined;
  return {
    AvoidKickSwitch: stock.AvoidKickSwitch === true,
    PlayerRound: countOr0(stock.PlayerRound),
    ...countsOf((held) => countOr0(stock[held])),
  };
}

const isCount = (value: unknown): value is number => Number.isInteger(value) && (value as number) >= 0;
const countOr0 = (value: unknown) => (isCount(value) ? value : 0);
