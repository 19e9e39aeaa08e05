// Players at tables, who also talk in the chat and look at the ranking.
import { WebSocket } from 'ws';
import { clock } from '@/base/clock';
import { randomInt } from '@/base/random';
import { CRequestLoginBZQPara } from '@/protocol/gamesvr';
import { CReqPartInChatMsg } from '@/protocol/lobby/chat';
import { CReqFetchGlobalRankDataMsgPara, CReqFetchTerminalRankDataMsgPara } from '@/protocol/lobby/ranking';
import { TablePlayer } from '../../tests/server/TablePlayer';
import { testServers } from '../../tests/server/TestPlayer';
import { worldLine } from '../../tests/server/worldLine';
import { credentialsOf, hallFrame, type KnownPlayer } from './hallFrame';

/** Tables of two, and of four. */
const SCENES = [1452, 4452];
/** Ms between two arrivals, two looks at what has come, and two wishes of a player in the lobby. */
const ARRIVAL = 10;
const LOOK = 50;
const PAUSE = 30_000;

const wishes = [
  worldLine('who plays with me? '.repeat(4)),
  new CReqFetchGlobalRankDataMsgPara().fill({ StartIndex: 1, RspPlayerNum: 50 }),
  new CReqFetchTerminalRankDataMsgPara().fill({ RspPlayerNum: 50 }),
];

process.once('message', ({ port, players }: { port: number; players: KnownPlayer[] }) => {
  let homes = 0;
  const dial = (path: string) => {
    const home = homes++ >> 1;
    const localAddress = `127.1.${home >> 8}.${home & 255}`;
    return new WebSocket(`ws://127.0.0.1:${port}${path}`, { localAddress }).on('error', () => {});
  };

  const visitLobby = (known: KnownPlayer) => {
    const hall = dial('/hall');
    const ask = (wish: (typeof wishes)[number] | InstanceType<typeof CReqPartInChatMsg>) => {
      if (hall.readyState !== WebSocket.OPEN) return;
      hall.send(hallFrame(known, wish.msgid, 2, wish));
      setTimeout(
        () => ask(wishes[randomInt(0, wishes.length - 1)] as typeof wish),
        PAUSE * Math.random() * 2,
      );
    };
    hall.on('open', () => ask(new CReqPartInChatMsg()));
  };

  // They know the rooms; the links lead elsewhere.
  const { servers } = testServers({}, undefined, clock as never);
  servers.connect = (path, link) => {
    const socket = dial(path);
    const waiting: Uint8Array[] = [];
    socket.on('open', () => {
      for (const bytes of waiting) socket.send(bytes);
    });
    socket.on('message', (bytes: Buffer) => link.send(Uint8Array.from(bytes)));
    return {
      receive: (bytes) => (socket.readyState === WebSocket.OPEN ? socket.send(bytes) : waiting.push(bytes)),
      closed: () => socket.close(),
    };
  };
  const seated: TablePlayer[] = [];
  const sitDown = (known: KnownPlayer, scene: number) => {
    const player = new TablePlayer(servers, `${known.uin}`);
    Object.assign(player, credentialsOf(known)).connect('/gamesvr.3001');
    const login = new CRequestLoginBZQPara().fill({ RoomID: servers.game.roomOf(scene)?.id });
    player.send(login.msgid, login);
    seated.push(player.sitDown());
  };
  for (const [index, known] of players.entries()) {
    setTimeout(() => {
      visitLobby(known);
      sitDown(known, SCENES[index % SCENES.length] as number);
    }, ARRIVAL * index);
  }
  setInterval(() => {
    for (const player of seated) {
      player.step();
      if (!player.hasStoodUp) continue;
      // His table has broken up: he looks for another one.
      player.hasStoodUp = false;
      player.sitDown();
    }
  }, LOOK);
  setTimeout(() => process.send?.('ready'), ARRIVAL * players.length + 5000);
});
process.on('disconnect', () => process.exit(0));
