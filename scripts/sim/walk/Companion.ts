import { GameTypes } from '@/core/const/PublicEnum';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { CReqInviteFriendMsgPara } from '@/protocol/lobby/friends';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
} from '@/protocol/platform/dateSvr';
import { parseLaunch, write } from '@/social/invite/InviteContent';
import { sourceOf } from '@/social/invite/sources';
import { FriendsPlay } from '../../../server/game/rooms';
import { TablePlayer } from '../../../tests/server/TablePlayer';

const FRIENDS = 22452;
const READY = 15810;
const STAKE = 500;
const teamTypes = [GameTypes.GT_TeamUpOnline, GameTypes.GT_TeamPropsOnline];

/** Somebody whom the player meets: he follows invitations, opens rooms and teams, and plays. */
export class Companion extends TablePlayer {
  /** He has opened the room in which he is. */
  isOwner = false;
  /** Where his link leads. */
  private place = '';

  override connect(path: string): this {
    this.place = path;
    return super.connect(path);
  }

  override disconnect(): void {
    this.place = '';
    super.disconnect();
  }

  /** He is in a room, or on his way into one. */
  get isInRoom(): boolean {
    return this.place.startsWith('/gamesvr');
  }

  /** Goes where an invitation or a link leads. */
  follow(text: string): void {
    const params = parseLaunch(text);
    const number = params.get('shareRoomNum');
    if (number) {
      this.joinFriends(number);
      return;
    }
    const numberOf = (key: string) => Number(params.get(key));
    const RoomID = numberOf('RoomID');
    const place = { Owner: numberOf('Owner'), RoomID, ServerID: numberOf('ServerID') };
    const wish = { ...place, Token: params.get('Token') ?? '' };
    this.hasTeams = true;
    this.enter(this.rooms[RoomID - 1]?.scene ?? 0, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, wish]);
  }

  private joinFriends(number: string): void {
    const search = new CReqQueryDateByDateStr().fill({ DateStr: number });
    const { DateIdInfo } = this.connect('/hall').ask(16109, search, CRspQueryDateByDateStr);
    this.sitWithFriends({ DateID: DateIdInfo.DateID.tvalue, DateStr: number });
  }

  private sitWithFriends(DateInfo: { DateID: ArrayLike<number>; DateStr: string }): void {
    this.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
    this.beReady();
  }

  /** Opens a friends' room; gives what leads there. */
  openRoom(play: number): string {
    const Reserve = Uint8Array.of(play, 1, STAKE & 0xff, STAKE >> 8, 0, 0);
    const wish = new CReqGenerateDate().fill({ SceneID: FRIENDS, DateMode: 3, NickName: 'Bea', Reserve });
    const { DateInfo } = this.connect('/hall').ask(16101, wish, CRspGenerateDate);
    const DateStr = DateInfo.DateStr.tvalue;
    this.hasTeams = play === FriendsPlay.teams || play === FriendsPlay.powerTeams;
    this.isOwner = true;
    this.sitWithFriends({ DateID: DateInfo.DateID.tvalue, DateStr });
    const place = { shareRoomid: 1, shareSvrId: 1, shareRoomNum: DateStr, JoinOrCreat: 2 };
    return write({ source: sourceOf(play, true), ...place, subtype: 4 });
  }

  private get rooms() {
    return this.servers.game.house.rooms.all();
  }

  /** Opens a team; gives what leads there. */
  openTeam(gameType: GameTypes): string {
    const scene = this.rooms.find(({ mode }) => mode === gameType)?.scene ?? 0;
    this.hasTeams = true;
    this.isOwner = true;
    this.enter(scene, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: STAKE }]);
    return write({ source: sourceOf(gameType, false), type: 3, gameType, Owner: this.uin, ...this.team });
  }

  /** Looks for opponents, alone or with his team, in the room that the player has chosen. */
  search(scene: number): void {
    this.hasTeams = this.rooms.some((room) => room.scene === scene && teamTypes.includes(room.mode));
    if (this.hasTeams) this.enter(scene, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: STAKE }]);
    else this.enter(scene);
    this.sitDown();
  }

  invite(uin: number, text: string): void {
    const Content = new TextEncoder().encode(text);
    const request = new CReqInviteFriendMsgPara().fill({ DstUin: uin, Content });
    this.send(CReqInviteFriendMsgPara.MsgID, request);
  }

  beReady(): void {
    if (this.isInRoom) this.send(READY, new CRequestReadyBZQPara());
  }

  /** The owner starts: his team looks for opponents, his friends play. */
  goOn(): void {
    if (!this.isInRoom) return;
    if (this.team) this.sitDown();
    else this.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  }

  override standUp(): void {
    if (this.isInRoom) super.standUp();
    this.disconnect();
  }
}
