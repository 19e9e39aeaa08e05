import { beforeAll, expect, it } from 'vitest';
import '@/models';
import { bootMirvo } from '@/mirvo/boot';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { grelm } from '@/mirvo/report/GRELM_REPORT';
import { until } from '../harness';
import { logIn, net } from './loggedIn';

beforeAll(() => logIn('ann'));

const isTold = (text: string) => net.lines.some((line) => line.includes(text));

it('tells the operator of script errors and of how logins went', async () => {
  const core = MirvoFacade.getCore();
  grelm.init({ id: 22, getuin: () => core.playerInfo.uin, submit: (url) => core.report(encodeURI(url)) });
  grelm.push({ msg: 'no seat, 100% & more', target: 'main.js', rowNum: 3, colNum: 0 }).report('and another');
  await until(() => isTold('and another'));
  expect(isTold(`player ${core.playerInfo.uin}: "no seat, 100% & more (main.js:3:0)"`)).toBe(true);

  core.varnokManager.checkConnect();
  core.reportMsg(551000, 551002, 350, 0);
  core.reportMsg(551000, 551003, 900, 0);
  await until(() => isTold('|551003|900|'));
  expect(isTold('|551002|350|')).toBe(true);
  expect(isTold(core.playerInfo.openid)).toBe(false);
  expect(net.errors).toEqual([]);
});

it('keeps the log that a player sends', async () => {
  bootMirvo();
  const log = MirvoFacade.getLogger();
  log.info('the dice fell off the table');
  const label = `log-of-${MirvoFacade.getCore().playerInfo.uin}`;
  await until(() => {
    log.uploadLocalLog();
    return net.kept[label] !== undefined;
  });
  expect(net.kept[label]).toContain('the dice fell off the table');
});
