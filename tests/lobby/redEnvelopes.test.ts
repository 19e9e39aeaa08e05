import { beforeAll, expect, test, vi } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { environment } from '@/engine';
import { linkActions } from '@/lobby/invite/launchLinks';
import '@/models';
import { CReqGenRedEvnelopeData, CReqQueryRedEvnelopeInfo } from '@/protocol/lobby/welfare';
import { RedEnvelopeModel } from '@/rewards/RedEnvelopeModel';
import { InviteContent, parseParams } from '@/social/invite/InviteContent';
import { ShareInviteManager } from '@/social/invite/ShareInviteManager';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { game } from '../match/play';
import { coinsOf } from '../online/play';
import { TestPlayer } from '../server/TestPlayer';
import { openActivity } from './activities';
import { tap } from './visit';

const windows = UIManager.getInstance();
const isOpen = () => windows.GetWindow(windowID.WindowID_RedEnvelopePanel) !== null;
const shared = vi.spyOn(ShareInviteManager, 'shareToApk').mockImplementation(() => {});
let net: GameServers;
let friend: TestPlayer;

beforeAll(async () => {
  environment.system = 'android';
  net = await openActivity('RedEnvelope');
  const [common] = net.servers.tables.read<Record<string, unknown>[]>('TarvoCommonCfg');
  vi.spyOn(CommonCfgModel, 'getCommonDataByKey').mockImplementation(
    (key) => (common?.[key] ?? null) as never,
  );
  friend = new TestPlayer(net.servers, 'friend').connect('/hall');
  RedEnvelopeModel.checkAutoAlert();
  await wait(1);
}, 60_000);

/** Opens the envelope on screen; gives the coins that it held. */
async function openEnvelope(): Promise<number> {
  const had = coinsOf(net);
  await tap('RedEnvelopePanel/_BtnOpen');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(1);
  return coinsOf(net) - had;
}

test('an envelope can be opened when a friend has followed its link', async () => {
  await tap('RedEnvelopeInlet');
  await until(isOpen);
  expect(textAt('RedEnvelopePanel/_Text3')).toBe('100~500 coins');
  await tap('RedEnvelopePanel/_BtnShare');
  await until(() => shared.mock.calls.length === 1);
  await tap('RedEnvelopePanel/_BtnShare');
  const [first, second] = shared.mock.calls.map(([{ content }]) => content);
  expect(second).toBe(first);

  const Token = parseParams(first?.split('?')[1])?.get('Token') ?? '';
  const { MsgID, answer } = CReqQueryRedEvnelopeInfo;
  friend.ask(MsgID, new CReqQueryRedEvnelopeInfo().fill({ SrcUin: Number(game.userUin), Token }), answer);
  // He comes back from where he has shared it.
  net.servers.hall.drop(Number(game.userUin));
  await wait(3);
  expect(find('RedEnvelopePanel/_BtnOpen').active).toBe(true);
  await tap('RedEnvelopePanel/btn_Close');
  await tap('RedEnvelopeInlet');
  await until(isOpen);
  await wait(0.5);
  expect(await openEnvelope()).toBeGreaterThanOrEqual(100);
  await tap('RedEnvelopePanel/btn_Close');
});

test("a friend's link opens his envelope", async () => {
  const { MsgID, answer } = CReqGenRedEvnelopeData;
  const made = friend.ask(MsgID, new CReqGenRedEvnelopeData(), answer);
  const link = InviteContent.redEnvelope(made.Token.tvalue).replace(/SrcUin=\d+/, `SrcUin=${friend.uin}`);
  linkActions.get(4)?.(parseParams(link) ?? new Map());
  await until(isOpen);
  await wait(0.5);
  expect(textAt('RedEnvelopePanel/_Text1')).toBe('Open the lucky bag today');
  expect(await openEnvelope()).toBeGreaterThanOrEqual(100);
  expect(net.errors).toEqual([]);
});
