import * as so from '@/protocol/logic';
import { QvBuffer } from '@/records';
import { FriendsRoom } from './FriendsRoom';
import type { Guest } from './Guest';
import { type Carried, carried, Kind } from './match';
import type { Table } from './Table';

const { TARVO_MSG_REQUEST_TYPE: Request } = so;

const isCarried = (kind: number): kind is Carried => carried.some((known) => known === kind);

const FACES = 6;

/** A face that somebody has chosen; absent when it is none. */
const faceOf = (point: number) => (point >= 1 && point <= FACES ? point : undefined);

/** Places of a player's bubble and die among the bytes of what he wears. */
const SKINS = [0, 4];

/** What a player does at his table. A request that makes no sense is an error. */
export function playRequest(table: Table, guest: Guest, data: Uint8Array): void {
  const request = new so.SoReqMsgTV();
  request.decodeFromBuffer(QvBuffer.fromByteArray(data), 0);
  const { live } = table;
  const { seat } = guest;
  const body = request.Value;
  switch (request.Type.tvalue) {
    case Request.CMD_REQUEST_CAST:
      live?.roll(seat, wishOf(body.REQUEST_CAST));
      break;
    case Request.CMD_REQUEST_TAKE_OFF:
      live?.launch(seat, body.REQUEST_TAKE_OFF.PlaneID.tvalue);
      break;
    case Request.CMD_REQUEST_MOVE:
      live?.move(seat, body.REQUEST_MOVE.PlaneID.tvalue);
      break;
    case Request.CMD_REQUEST_TRUST:
      if (body.REQUEST_TRUST.Trust.tvalue === 0) live?.takeBack(seat);
      break;
    case Request.CMD_REQUEST_USE_ROUND_ITEM:
      if (body.REQUEST_USE_ROUND_ITEM.RoundItem.ID.tvalue === Kind.shield) live?.shield(seat);
      break;
    case Request.CMD_REQUEST_START_GAME:
      if (table instanceof FriendsRoom) table.start(guest);
      break;
    case Request.CMD_REQUEST_PRESENT_ITEM:
      live?.takeGift(seat);
      break;
    case Request.CMD_REQUEST_UPDATE_SKIN_INFO:
      guest.skin = ownSkins(table, guest, Uint8Array.from(body.REQUEST_UPDATE_SKIN_INFO.Skin.Info.tvalue));
      table.tellSkins();
      break;
    case Request.CMD_REQUEST_BUY_ITEM_IN_STORE: {
      const { RoundItem, TLVInfo } = body.REQUEST_BUY_ITEM_IN_STORE;
      const kind = RoundItem.ID.tvalue;
      if (isCarried(kind)) live?.buy(seat, kind, so.priceIn(TLVInfo.tvalue));
      break;
    }
    default:
      throw new Error(`play request ${request.Type.tvalue} is unknown`);
  }
}

/** What he has of the skins that he wants to wear. In place of others he wears those that everybody has: 0. */
function ownSkins({ house }: Table, { profile }: Guest, wished: Uint8Array): Uint8Array {
  const worn = new Uint8Array(8);
  const [from, to] = [new DataView(wished.buffer), new DataView(worn.buffer)];
  for (const place of SKINS) {
    const skin = wished.length < worn.length ? 0 : from.getInt32(place);
    if (house.owns(profile.uin, skin)) to.setInt32(place, skin);
  }
  return worn;
}

function wishOf(request: InstanceType<typeof so.TCMD_REQUEST_CAST>) {
  const [used] = request.RoundItem.tvalue;
  const kind = used?.ID.tvalue ?? 0;
  const undo = request.TLVInfo.tvalue.find(({ Type }) => Type.tvalue === so.TLV_TYPE.EM_UP_TLV_RECALL_RECAST);
  const { EnableRecall, DoRecall } = undo?.Value.UpRecallRecast ?? {};
  return {
    // A shield is used by itself.
    item: isCarried(kind) && kind !== Kind.shield ? kind : undefined,
    point: kind === Kind.control ? faceOf(used?.RoundItemData.ControlCastData.Point.tvalue ?? 0) : undefined,
    wantsUndo: EnableRecall?.tvalue === 1,
    isUndo: DoRecall?.tvalue === 1,
    price: so.priceIn(request.TLVInfo.tvalue),
    forced: faceOf(request.Reserve.tvalue),
  };
}
