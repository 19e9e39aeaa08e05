import type { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';

/**
 * What a party does: it gathers in its room, searches for opponents, plays, or rests at the result of its match. In a
 * friends' room some may rest while the others gather: it is this player's own phase.
 */
export type PartyPhase = 'none' | 'gathers' | 'searches' | 'plays' | 'rests';

/** Somebody in a party. */
export interface Member {
  readonly uin: number;
  readonly name: string;
  readonly portrait: string;
  readonly experience: number;
  /** His line is gone; a team does not hear of that. */
  readonly isAway: boolean;
  /** Ready for the match; only friends tell it. */
  readonly isReady: boolean;
}

/** Who plays together, as the servers have told it last. Nobody changes it: every message brings another one. */
export interface Party {
  readonly phase: PartyPhase;
  /** A team of two that looks for another one; else a room of friends. */
  readonly isTeam: boolean;
  /** What leads there: the token of a team, the number of a room. */
  readonly key: string;
  /** The game server, and its room. */
  readonly server: number;
  readonly room: number;
  /** What is played: a game type, or what friends call it. */
  readonly play: GameTypes | FriendRoom;
  /** The owner's colour, in a room of friends. */
  readonly colour: number;
  readonly stake: number;
  /** User id; 0 for nobody, and then there is no room. */
  readonly owner: number;
  /** Friends have played here already: who is not ready may still look at his result, and nobody waits for him. */
  readonly hasPlayed: boolean;
  /** This player, and who is with him. */
  readonly members: readonly Member[];
  /** Why the player is not, or no longer, a member: a value of `TeamRefusal`. */
  readonly refusal: number;
}

/** Where an invitation leads, and the stake that the player has said yes to; 0 before he was asked. */
export type Invitation = Pick<Party, 'owner' | 'server' | 'room' | 'key' | 'stake'>;

export const noParty: Party = {
  phase: 'none',
  isTeam: false,
  key: '',
  server: 0,
  room: 0,
  play: 1,
  colour: 0,
  stake: 0,
  owner: 0,
  hasPlayed: false,
  members: [],
  refusal: 0,
};

/** The party that the player belongs to, or is on his way to. */
export class PartyModel extends DataModelBase {
  /** The team whose invitation the player follows, until he has asked for it. */
  invitation: Invitation | undefined;
  private told = noParty;

  constructor() {
    super();
    MessageCenter.addListen(this, this.onLeaveScene, MessageIDS.MsgID_ChangeSceneBeing);
    MessageCenter.addListen(this, this.onChangeScene, MessageIDS.MsgID_ChangeSceneEnd);
  }

  /** Who turns back on his way into a team does not want to come into it any more. */
  private onLeaveScene(): void {
    const isGoingHome = SceneManager.getDestination() !== SceneManager.Game_Scene_Name;
    if (SceneManager.isInMatch() && isGoingHome) this.invitation = undefined;
  }

  /** Nobody takes his party along into the lobby. */
  private onChangeScene(): void {
    if (!SceneManager.isInMatch()) this.replace(noParty);
  }

  get party(): Party {
    const { told } = this;
    return told.isTeam || told.phase === 'none' ? told : { ...told, members: seated() };
  }

  /** Takes the party as it is now, and tells whoever shows it what it was before. */
  replace(party: Party): void {
    const former = this.party;
    this.told = party;
    MessageCenter.sendMessage(MessageIDS.MsgID_PartyChanged, { party: this.party, former }, false);
  }

  /** Takes what has changed. Who is in no party stays alone. */
  change(change: Partial<Party>): void {
    if (this.told.phase !== 'none') this.replace({ ...this.told, ...change });
  }
}

/** Whether the player leads his party. */
export const isOwner = ({ owner }: Party): boolean =>
  owner !== 0 && owner === Number(DataModelManager.getModel('SessionModel').userUin);

/** Friends are those on the seats of their table. */
const seated = (): Member[] =>
  DataModelManager.getModel('PlayerInfoModel')
    .players()
    .filter(({ playerState, hasLeft }) => playerState !== PlayerStates.PS_Leave && !hasLeft)
    .map(({ playerUin, nickName, headUrl, allExp: experience, isAway, isReady }) => ({
      uin: Number(playerUin),
      name: nickName,
      portrait: headUrl,
      experience,
      isAway,
      isReady,
    }));

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    PartyChanged: { party: Party; former: Party };
  }
}
declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PartyModel: PartyModel;
  }
}
DataModelManager.register('PartyModel', PartyModel);
