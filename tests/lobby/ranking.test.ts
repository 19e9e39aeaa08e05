import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { RankItem } from '@/lobby/ranking/RankItem';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { countMatch } from '../../server/accounts/statistics';
import { find, until, wait } from '../harness';
import { servers } from '../login/hosts';
import { enterInstantLobby } from './instantLobby';
import { tap } from './visit';

const { accounts } = servers.servers;
const ranking = DataModelManager.getModel('RankingModel');
const windows = UIManager.getInstance();
const shown = () =>
  find('RankListPanel')
    .getComponentsInChildren(RankItem)
    .filter(({ node }) => node.active);
const namesIn = (rows: RankItem[]) => rows.map(({ _Name }) => _Name.getComponent(Label)?.text);
const self = () => MirvoFacade.getCore().playerInfo.uin;

/** A friend at the host, who has won this week. */
function befriend(device: string, hostId: number): void {
  const body = JSON.stringify({ kind: 'instant', device });
  const { openid } = JSON.parse(servers.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
  const { uin } = accounts.create(accounts.get(self())?.accountType ?? 0, openid);
  accounts.change([uin, self()], (friend, player) => {
    friend.hostName = device;
    friend.hostPortrait = `https://host.test/picture?igpid=${hostId}&width=100`;
    countMatch(friend, 'Classic', true, servers.servers.calendar.week);
    player.platformFriends.push(uin);
  });
}

beforeAll(enterInstantLobby, 60_000);

test('friends at the host are ranked, each once, and can be challenged', async () => {
  befriend('Bea', 4711);
  // The lobby asks by itself, too.
  ranking.getRankListMess(false);
  await tap('_BtnRankList');
  await until(() => windows.GetWindow(windowID.WindowID_RankPanel));
  await wait(1);
  const rows = shown();
  expect([namesIn(rows)[0], rows.length, rows.map(({ _Invite }) => _Invite.active)]).toEqual([
    'Bea',
    4,
    [false, false, true, true],
  ]);
  expect(rows.map(({ _Challenge }) => _Challenge.active)).toEqual([true, false, false, false]);

  const talk = vi.spyOn(FBInstant.context, 'createAsync');
  const post = vi.spyOn(FBInstant, 'updateAsync');
  await tap(rows[0]?._Challenge as RankItem['node']);
  expect(talk).toHaveBeenCalledWith('4711');
  expect(post).toHaveBeenCalledWith(expect.objectContaining({ data: { shareData: 'subtype=8' } }));
});

test('the ranking of everybody is fetched when it is chosen before it has come', async () => {
  ranking.Globalrankdata = [];
  await tap('RankListPanel/_Global');
  await wait(0.5);
  expect([namesIn(shown()), find('RankListPanel/_Loading').active]).toEqual([['Bea'], false]);
});
