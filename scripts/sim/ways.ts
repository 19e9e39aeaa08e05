import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import { FriendsPlay, Mode, type Room } from '../../server/game/rooms';
import type { Servers } from '../../server/Servers';
import type { TablePlayer } from '../../tests/server/TablePlayer';

const {
  EM_UP_TLV_APPOINTMENT_KEY: Key,
  EM_UP_TLV_TEAMUP_CREATE_REQ: Create,
  EM_UP_TLV_TEAMUP_JOIN_REQ: Join,
} = TLV_TYPE;

const isInTeams = (play: number) => play === FriendsPlay.teams || play === FriendsPlay.powerTeams;

/** How the players of a match come to their table. */
export interface Way {
  /** He wants a seat. */
  sitDown(player: TablePlayer): void;
  /** What his game does as long as no match runs; false when nobody waits for him any more. */
  wait(player: TablePlayer): boolean;
}

/** A way for players of some modes; `play` is how friends play. */
export interface Ways {
  name: string;
  modes: readonly number[];
  hasComputers: boolean;
  /** How many people it takes where no computer players come. */
  fewest(room: Room, play: number): number;
  open(servers: Servers, room: Room, play: number): Way;
}

export const strangers: Ways = {
  name: 'strangers',
  modes: [Mode.classic, Mode.power, Mode.small],
  hasComputers: true,
  fewest: ({ players }) => players,
  open: (_servers, { scene }) => ({
    sitDown: (player) => void player.enter(scene).sitDown(),
    wait: () => true,
  }),
};

/** Two and two look for opponents together; who finds no partner does so alone. */
export const partners: Ways = {
  name: 'partners',
  modes: [Mode.teams, Mode.powerTeams],
  hasComputers: true,
  fewest: ({ players }) => players,
  open(_servers, { scene, stake }) {
    let owner: TablePlayer | undefined;
    return {
      sitDown(player) {
        player.hasTeams = true;
        if (!owner?.team) {
          owner = player.enter(scene, [Create, { Jeton: stake }]);
          return;
        }
        player.enter(scene, [Join, { Owner: owner.uin, ...owner.team }]);
        owner.sitDown();
        owner = undefined;
      },
      wait(player) {
        if (owner !== player) return true;
        owner = undefined;
        player.sitDown();
        return true;
      },
    };
  },
};

/** The first one opens a room, and starts the match whenever all are ready. */
export const friends: Ways = {
  name: 'friends',
  modes: [Mode.friends],
  hasComputers: false,
  fewest: ({ players }, play) => (isInTeams(play) ? players : 2),
  open({ game }, { scene, stake }, play) {
    const options = new DataView(new ArrayBuffer(6));
    options.setUint8(0, play);
    options.setInt32(2, stake, true);
    let number: number | undefined;
    return {
      sitDown(player) {
        player.hasTeams = isInTeams(play);
        number ??= game.openFriendsRoom(player.uin, 'ann', scene, new Uint8Array(options.buffer))?.number;
        player.enter(scene).sitDown([Key, { DateInfo: { DateStr: String(number) } }]);
        player.send(15810, new CRequestReadyBZQPara());
      },
      wait(player) {
        player.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
        return game.tableOf(player.uin) !== undefined;
      },
    };
  },
};
