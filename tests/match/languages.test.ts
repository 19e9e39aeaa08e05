import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID as id, type WindowArgsOf, type WindowId } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { languages } from '@/lobby/settings/languages';
import { selectTable } from '@/text';
import { find, startGame, touch, until, wait } from '../harness';
import { faults } from '../lobby/textFaults';
import { openMatch, roster, settle } from './play';

const { ControlCastData, DoubleCastData, AvoidKickData } = ConstDefine.PropsType;
const windows = UIManager.getInstance();

// All of the game is compiled here.
beforeAll(startGame, 60_000);

test.each(languages.map(({ lanKey }) => lanKey))(
  'every text of a match and its windows has its room in %s',
  async (table) => {
    const found: Record<string, string[]> = {};
    const look = (path: string, what = '') => {
      const texts = faults(find(path));
      if (texts.length > 0) found[`${path} ${what}`] = texts;
    };
    const open = async <Id extends WindowId>(window: Id, path: string, args?: WindowArgsOf<Id>) => {
      windows.ShowWindow(window, args as WindowArgsOf<Id>);
      await until(() => windows.GetWindow(window));
      await wait(0.6);
      look(path, String(args ?? ''));
      windows.HideWindow(window);
      await wait(0.3);
    };
    selectTable(table);
    await openMatch({ playerNum: 4, gameType: GameTypes.GT_PropsLocal });
    look('PlayerManager');
    await open(id.WindowID_SelectDicePanel, 'SelectDicePanel');
    await open(id.WindowID_PropsSharePanel, 'PropsSharePanel');
    for (const kind of [ControlCastData, DoubleCastData, AvoidKickData])
      await open(id.WindowID_PropsPromtPanel, 'PropsPromtPanel', [kind]);
    for (const tab of [1, 2]) await open(id.WindowID_ChatPanel, 'ChatPanel', [tab]);
    await touch('_removeBtn');
    await wait(0.6);
    look('LeavePanel');
    await touch('LeavePanel/btn_Close');
    await wait(0.3);
    await touch('_BtnClose');
    await wait(0.6);
    look('AlertLeaveLocalGamePanel');
    windows.HideWindow(id.WindowID_AlertLeaveLocalGamePanel);
    roster.winID = [0, 1, 2, 3];
    await open(id.WindowID_LocalGameOver, 'LocalGameOver');
    settle(GameTypes.GT_Online, [1, 1, 3, 2]);
    await open(id.WindowID_GameOver, 'GameOver');
    settle(GameTypes.GT_TeamUpOnline, [2, 2, 1, 1]);
    await open(id.WindowID_GameOver, 'GameOver', 'teams');
    expect(found).toEqual({});
  },
);
