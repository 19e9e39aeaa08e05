import { vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ActivityInletModel, type InletRow, type InletType } from '@/rewards/inlets/ActivityInletModel';
import type { GameServers } from '../gameServers';
import { wait } from '../harness';
import { startOnline } from '../online/play';

/** The lobby after a login, with the icon of one of the servers' activities. */
export async function openActivity(type: string): Promise<GameServers> {
  const net = await startOnline();
  const table = net.servers.tables.read<{ inlet_config: InletRow[]; aticity_type_Info: InletType[] }>(
    'TARVOActivityInletConfig',
  );
  vi.spyOn(ActivityInletModel, 'getActivity').mockReturnValue(
    table.inlet_config.filter(({ aticity_type }) => aticity_type === type),
  );
  vi.spyOn(ActivityInletModel, 'getAticityTypeInfo').mockImplementation((type) =>
    table.aticity_type_Info.findLast((info) => info.type === type),
  );
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(3);
  return net;
}
