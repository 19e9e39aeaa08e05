import { DataModelManager } from '@/core/model/DataModelManager';

/** The local seat of a server seat; -1 when it names none. */
export function localSeat(serverSeat: number): number {
  const { playerNum } = DataModelManager.getModel('GameInfoModel');
  return DataModelManager.getModel('PlayerInfoModel').GetLocalSeatFrom(serverSeat, playerNum);
}

/** The local seat that is on turn next; -1 when the server says nobody. */
export function nextSeat(serverSeat: number): number {
  return serverSeat === -1 ? -1 : localSeat(serverSeat);
}
