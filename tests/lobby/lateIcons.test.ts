import { expect, test } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { world } from '@/engine';
import '@/models';
import { ActivityInletBase } from '@/rewards/inlets/ActivityInletBase';
import type { InletRow } from '@/rewards/inlets/ActivityInletModel';
import { time, until, wait } from '../harness';
import { startOnline } from '../online/play';

/** Seconds until the activities begin. */
const BEGIN = 60;
const types = ['EliminatActivity', 'EndlessGift'];

/** As the table writes it: local time. */
function written(ms: number): string {
  const date = new Date(ms);
  date.setMinutes(date.getMinutes() - date.getTimezoneOffset());
  return date.toISOString().slice(0, 19).replace('T', ' ');
}

test('an activity that begins while the lobby stands has its icon at once', async () => {
  const net = await startOnline();
  const table = net.servers.tables.read<{ inlet_config: InletRow[] }>('TARVOActivityInletConfig');
  const start_time = written(time.now() + BEGIN * 1000);
  for (const row of table.inlet_config) if (types.includes(row.aticity_type)) row.start_time = start_time;
  net.servers.tables.change('TARVOActivityInletConfig', table);
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  net.servers.hall.tellNews();
  const icons = () =>
    world.root
      .getComponentsInChildren(ActivityInletBase)
      .filter((icon) => icon.node.active && types.includes(icon.getData().aticity_type));
  await wait(BEGIN - 5, 0.1);
  expect(icons()).toEqual([]);
  await until(() => icons().length === types.length, 10);
});
