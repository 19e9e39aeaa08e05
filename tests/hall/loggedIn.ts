import { DataModelManager } from '@/core/model/DataModelManager';
import '@/hall/HallManager';
import '@/match/online/services';
import { LoginChannel, LoginType } from '@/mirvo/const/account';
import { MirvoFacade, setUpCore } from '@/mirvo/MirvoFacade';
import { GameServers } from '../gameServers';
import { until } from '../harness';

/** The servers at the other end of the game's links. */
export const net = new GameServers();

setUpCore((core) => {
  core.initialize(452, { customBootArgs: { eLoginChannel: LoginChannel.ovra }, cgiMaxWaitTime: 5000 });
  core.reloadQvConfigFiles();
});

/** Logs a guest in, without the windows of the login; each device has a guest of its own. */
export async function logIn(device: string): Promise<void> {
  const body = JSON.stringify({ kind: 'guest', device });
  const loginInfo = JSON.parse(net.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
  const session = DataModelManager.getModel('SessionModel');
  session.loginRes = -1;
  const core = MirvoFacade.getCore();
  core.loginGame(
    LoginType.ovra,
    (result) => {
      session.loginRes = result;
      session.userUin = core.playerInfo.uin;
    },
    { loginInfo },
  );
  await until(() => session.loginRes === 0);
}
