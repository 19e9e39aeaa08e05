import { bringGameServerCode } from '../core/gameServerCode';
import { QvGameRoomManager } from './QvGameRoomManager';
import { QvGameSvrFerrin } from './QvGameSvrFerrin';

bringGameServerCode({ Rooms: QvGameRoomManager, Link: QvGameSvrFerrin });
