import { test } from 'vitest';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startGame, until, wait } from '../harness';
import { asGuest, enterApp, good, servers, tryLogin } from './hosts';

enterApp();

test('a hall that stayed away comes back by itself, also when the device had no network at its next try', async () => {
  await startGame();
  await tryLogin('LoginApp', good, asGuest);
  await wait(20);
  servers.isReachable = () => false;
  for (const socket of servers.sockets) socket.lose();
  await wait(55);
  servers.disconnect();
  await wait(40);
  Object.assign(servers, { isOnline: true, isReachable: () => true });
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
});
