import { isDeepStrictEqual } from 'node:util';
import { PLAY_MODE } from '@/protocol/lobby/friends';
import { mostCoinsFor } from '@/protocol/stakes';
import { isAmount } from '../accounts/items';
import type { MatchKind } from '../accounts/statistics';
import type { ConfigTables } from '../config/ConfigTables';
import type { Store } from '../store/Store';
import type { Variant } from './match';

/** The modes of the room table. */
export const Mode = { classic: 3, friends: 4, power: 5, small: 6, teams: 15, powerTeams: 16 } as const;

/** How friends play in their room. */
export const FriendsPlay = { classic: 1, power: 2, teams: 3, powerTeams: 4 } as const;

/** Under what players' statistics count a mode. */
const kinds: Record<number, MatchKind> = {
  [Mode.classic]: 'Classic',
  [Mode.friends]: 'Friend',
  [Mode.power]: 'Power',
  [Mode.small]: 'PowerMiniMap',
  [Mode.teams]: 'Team',
  [Mode.powerTeams]: 'Team',
};

export const kindOf = ({ mode }: Room): MatchKind => kinds[mode] ?? 'Classic';

const { PLAY_MODE_CLASSIC_2, PLAY_MODE_CLASSIC_2V2, PLAY_MODE_FRIEND_CLASSIC } = PLAY_MODE;

/** What was played, as the lists of friends name it: a value of `PLAY_MODE`, which goes from classic to power. */
export function playModeOf(
  { mode, players }: Pick<Room, 'mode' | 'players'>,
  { hasItems = false, hasTeams = false }: Pick<Variant, 'hasItems' | 'hasTeams'>,
): number {
  if (mode === Mode.friends) return PLAY_MODE_FRIEND_CLASSIC + Number(hasItems) + 2 * Number(hasTeams);
  if (hasTeams) return PLAY_MODE_CLASSIC_2V2 + Number(hasItems);
  return PLAY_MODE_CLASSIC_2 + 2 * Number(hasItems) + Number(players > 2);
}

/** A stake of a mode. */
export interface Room {
  /** Small: on the wire it has two bytes. */
  id: number;
  /** What the client knows it by; the stakes of some modes share one. */
  scene: number;
  mode: number;
  players: number;
  stake: number;
  /** Coins above which it is closed. */
  mostCoins: number;
  /** Prizes by place, for as many players as there are. */
  prizes: Record<number, number[]>;
  hasUndo: boolean;
  hasBounty: boolean;
}

/** A text of one prize, or of those for four, three and two players. */
function prizesOf(first: string, second: string): Room['prizes'] {
  const values = [first, second].map((text) => text.split(':').map(Number));
  const prizes = (players: number) => values.map((value) => value[4 - players] ?? value[0] ?? 0);
  return { 2: prizes(2), 3: prizes(3), 4: prizes(4) };
}

interface Row {
  id: number;
  GameType: number;
  playerNum: number;
  minbean: number;
  maxbean: number;
  firstWin: string;
  secondWin: string;
  UndoSwitch: string;
}

interface Common {
  /** The scenes in which captures cost and pay coins. */
  KickPlayerReward?: { sceneId: number[] };
}

const roomFrom = (row: Row, id: number, mostCoins: number, hasBounty: boolean): Room => ({
  id,
  scene: row.id,
  // The grand prix has a hundred more than the mode that it is played in.
  mode: row.GameType % 100,
  players: row.playerNum,
  stake: row.minbean,
  mostCoins,
  prizes: prizesOf(row.firstWin, row.secondWin),
  hasUndo: row.UndoSwitch === 'true',
  hasBounty,
});

/** Where the store keeps the ids of all rooms that there ever were. */
const IDS = 'rooms';

/** The rooms of the table as it stands. Who plays in one that has changed ends his match in the former. */
export class Rooms {
  readonly all: () => readonly Room[] = () => [];

  constructor(tables: ConfigTables, store: Store) {
    /**
     * By scene, one for each of its stakes. Who has lost his line asks for his room by it, wherever its row stands now, also
     * when the servers have started anew meanwhile.
     */
    const ids = new Map(store.get<[string, number][]>(IDS));
    this.all = tables.view((read) => {
      const former = this.all();
      const withBounty = read<Common[]>('TarvoCommonCfg').flatMap(
        ({ KickPlayerReward }) => KickPlayerReward?.sceneId ?? [],
      );
      const rows = read<Row[]>('RoomCfg_1.6.7');
      const known = ids.size;
      const rooms = rows.map((row, index) => {
        const place = rows.slice(0, index).filter(({ id }) => id === row.id).length;
        const key = `${row.id} ${place}`;
        const id = ids.get(key) ?? ids.size + 1;
        ids.set(key, id);
        const room = roomFrom(row, id, mostCoinsFor(row, rows), withBounty.includes(row.id));
        if (![room.stake, row.maxbean, ...Object.values(room.prizes).flat()].every(isAmount))
          throw new Error(`the coins of room ${room.scene} are no whole numbers`);
        // Those who wait in one that stays as it was are still to meet.
        return former.find((known) => isDeepStrictEqual(known, room)) ?? room;
      });
      if (ids.size > known) store.put(IDS, [...ids]);
      return rooms;
    });
  }

  /** The room of this id. */
  at(id: number): Room | undefined {
    return this.all().find((room) => room.id === id);
  }

  /** The room of a scene; where a scene has several stakes, that of the given one or the lowest. */
  of(scene: number, stake?: number): Room | undefined {
    const known = this.all().filter((room) => room.scene === scene);
    return known.find((room) => room.stake === stake) ?? known[0];
  }

  /** What has become of a room when the operators have changed it: that of its scene with its stake, or the lowest one. */
  now(room: Room): Room {
    return this.all().includes(room) ? room : (this.of(room.scene, room.stake) ?? room);
  }

  /** The room of a scene with the highest stake up to `most`. */
  upTo(scene: number, most: number): Room | undefined {
    return this.all().findLast((room) => room.scene === scene && room.stake <= most);
  }
}

/** Whether partners look for opponents in a room; friends' teams form at their own tables. */
export const hasTeams = ({ mode }: Room): boolean => mode === Mode.teams || mode === Mode.powerTeams;

/** How a match in a room is played; in a friends' room its owner has chosen. */
export function variantOf(room: Room, play: number, stars: number): Variant {
  const { mode } = room;
  const isFriends = mode === Mode.friends;
  const { power, teams, powerTeams } = FriendsPlay;
  const isInTeams = isFriends ? play === teams || play === powerTeams : hasTeams(room);
  const hasItems = isFriends
    ? play === power || play === powerTeams
    : mode === Mode.power || mode === Mode.powerTeams || mode === Mode.small;
  return {
    board: mode === Mode.small ? 'small' : 'classic',
    seats: room.players,
    hasTeams: isInTeams,
    hasItems,
    hasBounty: room.hasBounty,
    ...(mode === Mode.small && { stars }),
  };
}
