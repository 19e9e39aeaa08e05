import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { EntryOrigin } from './joinRoom';
import { tellNoConnection } from './tellNoConnection';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** How the request for a seat ended: 0, or why there is none. */
    SitdownEnd: { ret: number };
  }
}

/** The player's way into a room of the game server, to a seat, and out again. Nothing connects it yet. */
export const MIRVORoomService = {
  /** Enters a room of a stake. */
  SceneRoomSendEnterRoom(sceneId: number): void {
    MirvoFacade.getCore().enterGameRoomBySceneID(sceneId, [], (result) => {
      if (result !== 0) leadBack();
    });
  },

  /** Enters a room of friends. */
  PrivateRoomSendEnterRoom(_serverId: number, _roomId: number, _origin: EntryOrigin): void {
    leadBack();
  },

  /** Asks for a seat; the answer is told to all. */
  SitDown(_origin: EntryOrigin = 0): void {
    MessageCenter.sendMessage(
      MessageIDS.MsgID_SitdownEnd,
      { ret: QvRetException.NetIsNotConnectWhenSend },
      false,
    );
  },

  /** Tells the player why he got no seat. */
  sitDownError(_result: number): void {
    NetworkManager.otherNetworkCheck();
  },

  /** Leaves the seat. */
  OnStandUp(done?: () => void): void {
    done?.();
  },

  LeaveRoom(done?: () => void): void {
    done?.();
  },
};

/** Tells a player who cannot enter a room, and then leads him back to the lobby. */
function leadBack(): void {
  UIManager.getInstance().hideLoading(true);
  tellNoConnection(() => DataModelManager.getModel('PlayerInfoModel').ExitGame());
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomFailed);
}
