import { seededRandom } from '@/base/random';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import * as so from '@/protocol/logic';
import { type ContentsOf, QvBuffer, type QvStruct } from '@/records';
import { BASE, boards, homeOf } from '../../server/game/boards';
import type { Servers } from '../../server/Servers';
import { TestPlayer } from './TestPlayer';

const { TARVO_MSG_REQUEST_TYPE: Ask, TARVO_MSG_NOTIFY_TYPE: Notice, GAME_EVENT_TYPE: Event } = so;

type Notices = InstanceType<typeof so.SoNotifyMsgTV>['Value'];

/** How long a game shows things, in ms. */
const SHOWN = { roll: 900, launch: 300, step: 250 };
const SIX = 6;
const SHIELD = 4;

/** The type of a unit, and its contents. */
type Unit = ContentsOf<InstanceType<typeof svr.TTLVUNIT>>['tlv'];

/** What one roll of this player can do, by the rules that the game itself follows. */
interface Choices {
  moves: number[];
  launches: number[];
  isAutomatic: boolean;
}

/**
 * Plays matches in frames, without the game. It keeps a board of its own from what it is told, as the game does,
 * and notes in `faults` what does not fit together.
 */
export class TablePlayer extends TestPlayer {
  readonly faults: string[] = [];
  /** Types of the match's notices, in their order. */
  readonly heard: number[] = [];
  seat = -1;
  table = -1;
  turn = -1;
  /** What the seat on turn had left when he asked for the whole table. */
  secondsLeft = 0;
  coins = Number.NaN;
  /** His own card of the last login. */
  card: InstanceType<typeof svr.TPlayerDetailInfoBZQ> | undefined;
  /** What he invites a partner with. */
  team: { Token: string; RoomID: number; ServerID: number } | undefined;
  result: InstanceType<typeof so.TCMD_NOTIFY_SETTLE_RESULT> | undefined;
  /** What the next action waits for. */
  phase: 'idle' | 'roll' | 'move' = 'idle';
  /** Asks for an undo with every roll, and takes it so often. */
  undos = 0;
  usesItems = false;
  /** The server plays for him. */
  isServed = false;
  /** The server has taken his seat. */
  hasStoodUp = false;
  hasTeams = false;
  /** He joins friends and partners whatever it costs; else he is only asked. */
  agrees = true;
  isOnSmallBoard = false;
  /** What he has been told of his coming rolls. */
  private rolls: number[] = [];
  private steps = 0;
  private face = 0;
  /** The roll may still be undone. */
  private isOpen = false;
  private isUndoing = false;
  private isDoubled = false;
  private isShielded = false;
  private readonly items: Record<number, number> = { 2: 0, 3: 0, 4: 0 };
  private tokens: number[][] = [];
  private shownUntil = 0;

  constructor(
    servers: Servers,
    name: string,
    /** Chooses his tokens; unless told, in the same way each time. */
    private readonly random: () => number = seededRandom(1),
  ) {
    super(servers, name);
  }

  /** Everything that he has sent. */
  readonly sent: { id: number; body: Uint8Array<ArrayBuffer> }[] = [];

  override send(id: number, record: QvStruct, forged?: Parameters<TestPlayer['send']>[2]): number {
    this.sent.push({ id, body: record.serializeToByteArray() });
    return super.send(id, record, forged);
  }

  private get now(): number {
    return this.servers.clock.elapsed();
  }

  /** Opens the link and comes into a room. */
  enter(scene: number, ...units: Unit[]): this {
    this.connect('/gamesvr.3001');
    const room = this.servers.game.roomOf(scene)?.id ?? -1;
    const request = new svr.CRequestLoginBZQPara().fill({
      RoomID: room,
      TLVInfo: units.map((tlv) => ({ tlv })),
    });
    let reply = this.ask(15801, request, svr.CResponseLoginBZQPara);
    if (reply.ResultID.tvalue) this.faults.push(`login refused: ${reply.ResultID.tvalue}`);
    const [joining] = svr.unitsOf(request.TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ);
    const joined = svr.unitOf(reply.TLVInfo.tvalue, svr.TLV_TYPE.EM_DN_TLV_TEAMUP_JOIN_RSP);
    if (joining && this.agrees && joined?.Result.tvalue === TeamRefusal.unagreed) {
      joining.Reserve0.tvalue = joined.Jeton.tvalue;
      reply = this.ask(15801, request, svr.CResponseLoginBZQPara);
    }
    this.card = svr.unitsOf(reply.TLVInfo.tvalue, svr.TLV_TYPE.EM_DN_TLV_PLAYERDETAIL).at(-1);
    const created = svr.unitOf(reply.TLVInfo.tvalue, svr.TLV_TYPE.EM_DN_TLV_TEAMUP_CREATE_RSP);
    if (created) {
      const { Token, RoomID, ServerID } = created;
      this.team = { Token: Token.tvalue, RoomID: RoomID.tvalue, ServerID: ServerID.tvalue };
    }
    return this;
  }

  sitDown(...units: Unit[]): this {
    const request = new svr.CRequestSitDownBZQPara();
    request.fill({ SitDownFlag: 3, TLVInfo: units.map((tlv) => ({ tlv })) });
    const key = svr.unitOf(request.TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY);
    const friends = key && this.servers.game.friendsRoom(Number(key.DateInfo.DateStr.tvalue), this.uin);
    if (friends && this.agrees) {
      const stake = [svr.TLV_TYPE.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ, { Jeton: friends.room.stake }] as const;
      request.fill({ TLVInfo: [...units, stake].map((tlv) => ({ tlv })) });
    }
    this.send(15803, request);
    return this;
  }

  standUp(): void {
    this.send(15804, new svr.CRequestStandUpBZQPara());
  }

  play(type: number, fill: (body: InstanceType<typeof so.SoReqMsgTV>['Value']) => void = () => {}): void {
    const request = new so.SoReqMsgTV().fill({ Type: type });
    fill(request.Value);
    this.send(15813, new svr.CRequestPlayBZQPara().fill({ PlayData: request.serializeToByteArray() }));
  }

  /** Where a seat's tokens are: path indexes, and -1 for the base. */
  placesOf(seat: number): readonly number[] {
    return this.tokens[seat] ?? [];
  }

  /** Takes in what has come, and acts when everything has been shown. */
  step(): void {
    this.takeIn();
    if (this.now < this.shownUntil || this.phase === 'idle') return;
    if (this.phase === 'roll') this.roll();
    else this.choose();
  }

  private takeIn(): void {
    for (const message of this.told.splice(0)) {
      if (message.id === 15815) this.hear(message.read(svr.CNotifyGameDataBZQPara).GameData.tvalue);
      else if (message.id === 15803) this.takeSeat(message.read(svr.CResponseSitDownBZQPara));
      else if (message.id === 15804) this.hasStoodUp = true;
      else if (message.id === 15809) this.hearRoom(message.read(svr.CNotifyGameEvent2ClientBZQPara));
    }
  }

  private takeSeat(reply: InstanceType<typeof svr.CResponseSitDownBZQPara>): void {
    if (reply.ResultID.tvalue) this.faults.push(`no seat: ${reply.ResultID.tvalue}`);
    this.seat = reply.SeatID.tvalue;
    this.table = reply.TableID.tvalue;
  }

  private hearRoom(notice: InstanceType<typeof svr.CNotifyGameEvent2ClientBZQPara>): void {
    for (const { EventID, SeatID, OtherInfo } of notice.GameEvent.tvalue) {
      // As the game does: it hears nothing of the match before.
      if (EventID.tvalue === svr.GAME_EVENT_ID.EGEID_GAME_START) this.play(Ask.CMD_REQUEST_UPDATE_SKIN_INFO);
      if (EventID.tvalue !== svr.GAME_EVENT_ID.EGEID_MONEY_CHANGE || SeatID.tvalue !== this.seat) continue;
      const [unit] = OtherInfo.tvalue;
      const money = unit?.tlv.getSelectedTypeXerl(svr.TLV_TYPE.EM_DN_TLV_MONEY_CHANGE_INFO);
      this.coins = money?.MoneyCurValue.tvalue ?? Number.NaN;
    }
  }

  private hear(bytes: ArrayLike<number>): void {
    const notice = new so.CNotifyGameData();
    notice.decodeFromBuffer(QvBuffer.fromByteArray(bytes), 0);
    const type = notice.Value.Type.tvalue;
    this.heard.push(type);
    this.apply(type, notice.Value.Value);
  }

  private apply(type: number, body: Notices): void {
    switch (type) {
      case Notice.CMD_NOTIFY_CAST_START:
        this.start(body.NOTIFY_CAST_START);
        break;
      case Notice.CMD_NOTIFY_CAST_RESULT:
        this.hearRoll(body.NOTIFY_CAST_RESULT);
        break;
      case Notice.CMD_NOTIFY_RECAST_RESULT:
        if (this.turn !== this.seat) this.faults.push('a roll is announced before his turn');
        this.rolls.push(body.NOTIFY_RECAST_RESULT.Point.tvalue);
        break;
      case Notice.CMD_NOTIFY_TAKE_OFF_RESULT: {
        const { Result, SeatID, PlaneID, PlaneInfo, NextTurn } = body.NOTIFY_TAKE_OFF_RESULT;
        if (Result.tvalue) this.faults.push(`take-off refused: ${Result.tvalue}`);
        else this.moveTo(this.ownerOf(SeatID.tvalue), PlaneID.tvalue, 0);
        this.compare(PlaneInfo.tvalue);
        this.pass(NextTurn.tvalue, SHOWN.launch);
        break;
      }
      case Notice.CMD_NOTIFY_MOVE_RESULT:
        this.hearMove(body.NOTIFY_MOVE_RESULT);
        break;
      case Notice.CMD_NOTIFY_SETTLE_RESULT:
        this.result = body.NOTIFY_SETTLE_RESULT;
        if (!this.result.PlayerStatus.tvalue.includes(3)) this.phase = 'idle';
        break;
      case Notice.CMD_NOTIFY_PLAYER_EXIT: {
        const { SeatID, IsOnTurnChange, NextTurn } = body.NOTIFY_PLAYER_EXIT;
        this.tokens[SeatID.tvalue]?.fill(BASE);
        if (IsOnTurnChange.tvalue) this.pass(NextTurn.tvalue, 0);
        break;
      }
      case Notice.CMD_NOTIFY_TRUST:
        this.isServed = body.NOTIFY_TRUST.Trust.tvalue === 1;
        break;
      case Notice.CMD_NOTIFY_USE_ROUND_ITEM:
        if (body.NOTIFY_USE_ROUND_ITEM.Result.tvalue) this.faults.push('shield refused');
        break;
    }
  }

  /** Asks for the whole table and goes on from there. */
  restore(): void {
    this.takeIn();
    const request = new svr.CRequestSvrInfoBZQPara().fill({ InfoType: svr.SVRINFO_TYPE.ESIT_REPLAY_DETAIL });
    const { TLVInfo } = this.ask(15806, request, svr.CResponseSvrInfoBZQPara);
    this.told.length = 0;
    const round = new so.TSoReplayRoundInfo();
    const info = svr.unitOf(TLVInfo.tvalue, svr.TLV_TYPE.EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO);
    round.derializeFromByteArray(info?.ReplayInfo.tvalue ?? []);
    this.rolls = [...round.PreCastPoint.tvalue];
    this.turn = round.OnTurn.tvalue;
    this.secondsLeft = round.LeftSecond.tvalue;
    this.shownUntil = this.now;
    this.isServed = false;
    for (const { ReplayInfo } of svr.unitsOf(
      TLVInfo.tvalue,
      svr.TLV_TYPE.EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO,
    )) {
      const seat = new so.TSoReplayPlayerInfo();
      seat.derializeFromByteArray(ReplayInfo.tvalue);
      const { PlaneStatus, PlanePosIndex } = seat.PlaneInfo;
      const tokens = PlaneStatus.tvalue.map((status, i) => (status ? (PlanePosIndex.tvalue[i] ?? 0) : BASE));
      this.tokens[seat.SeatID.tvalue] = tokens;
      const face = seat.CastPoint.tvalue.at(-1) ?? 0;
      if (seat.SeatID.tvalue !== this.seat) continue;
      this.isDoubled = seat.Reserve0.tvalue === 1;
      this.face = face;
      this.steps = this.isDoubled ? 2 * face : face;
    }
    const isOwn = this.turn === this.seat;
    const mustChoose = round.GameStatus.tvalue === so.GAME_STATUS.GS_MOVE;
    this.phase = isOwn ? (mustChoose ? 'move' : 'roll') : 'idle';
  }

  private start(notice: InstanceType<typeof so.TCMD_NOTIFY_CAST_START>): void {
    this.rolls = [];
    this.result = undefined;
    this.tokens = Array.from({ length: 4 }, () => Array(4).fill(BASE));
    for (const { Type, Value } of notice.TLVInfo.tvalue) {
      if (Type.tvalue !== so.TLV_TYPE.EM_DOWN_TLV_GAME_START_INFO) continue;
      this.isOnSmallBoard = true;
      for (const [seat, { PlaneInfo, ItemInfo }] of Value.GameStartInfo.PlayerInfo.tvalue.entries()) {
        for (const plane of PlaneInfo.tvalue)
          this.moveTo(seat, plane.PlaneID.tvalue, plane.StartIndex.tvalue);
        if (seat !== this.seat) continue;
        for (const { ItemID, StartNum } of ItemInfo.tvalue) this.items[ItemID.tvalue] = StartNum.tvalue;
      }
    }
    this.pass(notice.SeatID.tvalue, 0);
  }

  private hearRoll(notice: InstanceType<typeof so.TCMD_NOTIFY_CAST_RESULT>): void {
    const seat = notice.SeatID.tvalue;
    const point = notice.Point.tvalue;
    if (notice.Result.tvalue) {
      this.faults.push(`roll refused: ${notice.Result.tvalue}`);
      return;
    }
    if (seat !== this.turn) this.faults.push(`seat ${seat} rolls, ${this.turn} is on turn`);
    const [used] = notice.Event.tvalue;
    const item = used?.Event.RoundItemEvent.ID.tvalue;
    const undo = notice.TLVInfo.tvalue.find(
      ({ Type }) => Type.tvalue === so.TLV_TYPE.EM_DOWN_TLV_RECALL_RECAST,
    )?.Value.DownRecallRecast;
    // The second word on an open roll says that it counts, unless it is the answer to an undo.
    const isAccepted = this.isOpen && !this.isUndoing;
    if (seat === this.seat && !isAccepted) {
      const expected = this.rolls.shift();
      // Nobody knows what an undo brings.
      if (item !== 3 && expected !== (this.isUndoing ? undefined : point))
        this.faults.push(`rolled ${point}, not the announced ${expected}`);
    }
    if (this.rolls.length > 0) this.faults.push(`knows ${this.rolls.length} rolls too many`);
    this.isOpen = (undo?.EnableRecall.tvalue ?? 0) !== 0;
    this.isUndoing = false;
    this.isDoubled = item === 2;
    this.steps = this.isDoubled ? 2 * point : point;
    if (this.isOpen) {
      this.phase = 'idle';
      if (this.undos > 0) this.undo();
      return;
    }
    if (notice.SkipReason.tvalue) {
      if (notice.SkipReason.tvalue === 1 && this.choicesOf(seat, point).moves.length > 0) {
        this.faults.push(`seat ${seat} loses a ${point} that it could use`);
      }
      this.pass(notice.NextTurn.tvalue, SHOWN.roll);
      return;
    }
    this.shownUntil = Math.max(this.shownUntil, this.now) + SHOWN.roll;
    const { isAutomatic } = this.choicesOf(seat, point);
    this.phase = seat === this.seat && !isAutomatic ? 'move' : 'idle';
    this.face = point;
  }

  private undo(): void {
    this.undos--;
    this.isUndoing = true;
    this.play(Ask.CMD_REQUEST_CAST, (body) => body.REQUEST_CAST.fill({ TLVInfo: [undoUnit(true, true)] }));
  }

  private hearMove(notice: InstanceType<typeof so.TCMD_NOTIFY_MOVE_RESULT>): void {
    if (notice.Result.tvalue) {
      this.faults.push(`move refused: ${notice.Result.tvalue}`);
      return;
    }
    const seat = notice.SeatID.tvalue;
    const owner = this.ownerOf(seat);
    const token = notice.PlaneID.tvalue;
    const index = (this.tokens[owner]?.[token] ?? BASE) + notice.Step.tvalue;
    if (index !== notice.CurPosIndex.tvalue) {
      this.faults.push(`token ${owner}.${token} is at ${notice.CurPosIndex.tvalue}, not at ${index}`);
    }
    this.moveTo(owner, token, index);
    for (const { Type, Event: event } of notice.Event.tvalue) {
      if (Type.tvalue === Event.EVENT_TYPE_KICK) {
        for (const { SeatID, PlaneID } of event.KickEvent.KickPlayer.tvalue) {
          for (const lost of PlaneID.tvalue) this.moveTo(SeatID.tvalue, lost, BASE);
        }
      } else if (Type.tvalue === Event.EVENT_TYPE_KICK_BEAN) {
        for (const { KickedPlayer, CostResult } of event.KickBeanEvent.KickBean.tvalue) {
          if (CostResult.tvalue) this.tokens[KickedPlayer.tvalue]?.fill(BASE);
        }
      } else if (Type.tvalue === Event.EVENT_TYPE_PICK && event.PickEvent.SeatID.tvalue === this.seat) {
        for (const { ID } of event.PickEvent.Item.tvalue) {
          this.items[ID.tvalue] = (this.items[ID.tvalue] ?? 0) + 1;
        }
      }
    }
    this.compare(notice.PlaneInfo.tvalue);
    this.pass(notice.NextTurn.tvalue, SHOWN.step * notice.Step.tvalue);
  }

  /** The server's board must be this one's. */
  private compare(planes: readonly InstanceType<typeof so.TPlaneInfo>[]): void {
    for (const [seat, { PlaneStatus, PlanePosIndex }] of planes.entries()) {
      const told = PlaneStatus.tvalue.map((status, token) => (status ? PlanePosIndex.tvalue[token] : BASE));
      const own = this.tokens[seat] ?? [];
      if (told.length > 0 && told.join() !== own.join())
        this.faults.push(`seat ${seat} has ${told}, not ${own}`);
    }
  }

  private moveTo(seat: number, token: number, index: number): void {
    const tokens = this.tokens[seat];
    if (tokens) tokens[token] = index;
  }

  private pass(next: number, shown: number): void {
    this.shownUntil = Math.max(this.shownUntil, this.now) + shown;
    if (next !== this.turn) this.isShielded = this.isShielded && next !== this.seat;
    this.turn = next;
    this.phase = next === this.seat ? 'roll' : 'idle';
  }

  private ownerOf(seat: number): number {
    const isHome = this.tokens[seat]?.every((index) => index === this.home);
    return this.hasTeams && isHome ? (seat + 2) % 4 : seat;
  }

  private get home(): number {
    return homeOf(boards[this.isOnSmallBoard ? 'small' : 'classic']);
  }

  private choicesOf(seat: number, face: number): Choices {
    const tokens = this.tokens[this.ownerOf(seat)] ?? [];
    const canLaunch = face === SIX && !this.isDoubled;
    const numbers = [...tokens.keys()];
    const moves = numbers.filter((token) => {
      const at = tokens[token] ?? BASE;
      return at !== BASE && at < this.home && at + this.steps <= this.home;
    });
    const launches = numbers.filter((token) => canLaunch && tokens[token] === BASE);
    const places = new Set(moves.map((token) => tokens[token])).size;
    const isOnlyMove = places === 1 && launches.length === 0;
    return { moves, launches, isAutomatic: isOnlyMove || (places === 0 && launches.length === 1) };
  }

  private roll(): void {
    this.phase = 'idle';
    const kind = this.usesItems ? this.nextItem() : undefined;
    if (kind) this.items[kind] = (this.items[kind] ?? 0) - 1;
    const item = new so.TRoundItem().fill({ ID: kind ?? 0, Num: 1 });
    if (kind === SHIELD) {
      this.isShielded = true;
      this.play(Ask.CMD_REQUEST_USE_ROUND_ITEM, (body) => {
        body.REQUEST_USE_ROUND_ITEM.RoundItem.fill({ ID: SHIELD, Num: 1 });
      });
    } else if (kind === 3) item.RoundItemData.ControlCastData.fill({ Point: SIX });
    const used = kind && kind !== SHIELD ? [item] : [];
    this.play(Ask.CMD_REQUEST_CAST, (body) => {
      body.REQUEST_CAST.fill({ RoundItem: used, TLVInfo: [undoUnit(this.undos > 0, false)] });
    });
  }

  private nextItem(): number | undefined {
    return [SHIELD, 2, 3].find(
      (kind) => (this.items[kind] ?? 0) > 0 && !(kind === SHIELD && this.isShielded),
    );
  }

  private choose(): void {
    this.phase = 'idle';
    const { moves, launches } = this.choicesOf(this.seat, this.face);
    const token = [...launches, ...moves][Math.floor(this.random() * (moves.length + launches.length))] ?? -1;
    if (launches.includes(token)) {
      this.play(Ask.CMD_REQUEST_TAKE_OFF, (body) => body.REQUEST_TAKE_OFF.fill({ PlaneID: token }));
    } else this.play(Ask.CMD_REQUEST_MOVE, (body) => body.REQUEST_MOVE.fill({ PlaneID: token }));
  }
}

function undoUnit(isWanted: boolean, isUndo: boolean): InstanceType<typeof so.TSOTLVUNIT> {
  const unit = new so.TSOTLVUNIT().fill({ Type: so.TLV_TYPE.EM_UP_TLV_RECALL_RECAST });
  unit.Value.UpRecallRecast.fill({ EnableRecall: Number(isWanted), DoRecall: Number(isUndo) });
  return unit;
}
