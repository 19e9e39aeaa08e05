import { assign } from '@/base/assign';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { clock } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { textIn } from '@/hall/profiles';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

interface PlayRecord {
  /** Games started, by game type. That of friends' rooms holds two counts. */
  recordData: number[];
  /** 1 when today's first win has been told, and the weekday that counts as today: see `dayMark`. */
  firstWinNum?: number;
  recoreDays?: string | number;
  /** Times that the offer to stay was shown to group "A". */
  retainUserTiemsA?: number;
  /** The chest for staying was given to group "B". */
  retainUserTreasureChest?: boolean;
  /** The skins that are on. */
  UsedBubbleSkinID?: number;
  UsedDicSkinID?: number;
  UsedThemeSkinID?: number;
}

/** Of friends' rooms, classic games count in the upper half of a word and all others in the lower. */
const FRIENDS = GameTypes.GT_FriendToPlay;
const CLASSIC = 1;
const MOST = 0xffff;
const halvesOf = (word: number) => [(word >>> 16) & MOST, word & MOST] as const;
const wordOf = (classic: number, others: number) =>
  Math.min(classic, MOST) * 0x10000 + Math.min(others, MOST);

/** What the player has played, been offered and put on. The hall keeps it for his other devices. */
export class GameLocalRecordModel extends DataModelBase {
  private record?: PlayRecord;
  /** The hall has told its copy; only then may it be replaced. */
  private isRequestBufferSucess = false;

  /** Reads the player's record, here and at the hall; calls back when it is there. */
  requestClientBuff(done: () => void = () => {}): void {
    this.isRequestBufferSucess = false;
    this.takeRecord({ recordData: [] });
    this.fetch((told) => {
      if (told) this.takeRecord(told);
      done();
    });
  }

  /** Asks the hall for its copy; `take` gets nothing when there is none to be had. */
  private fetch(take: (told?: PlayRecord) => void): void {
    if (!DataModelManager.getModel('SessionModel').isOnline) {
      take();
      return;
    }
    MirvoFacade.getHallManager().reqFetchPersonalInfoData((_result, answer) => {
      const isTold = answer?.Result.tvalue === 0;
      if (isTold) this.isRequestBufferSucess = true;
      take(isTold ? parseRecord(textIn(answer)) : undefined);
    });
  }

  /** Forgets the offers shown to the player before; `requestClientBuff` follows. */
  clearPlayerInfo(): void {
    const { recordData } = this.current;
    this.record = { recordData };
  }

  /** Games of a type that were started; `playType` tells apart those of friends' rooms. */
  getTypeRecords(gameType: number, playType = 0): number {
    const count = this.current.recordData[gameType] ?? 0;
    return gameType === FRIENDS ? halvesOf(count)[playType === CLASSIC ? 0 : 1] : count;
  }

  /** One more game of a type was started. */
  addTypeRecords(gameType: number, playType = 0): void {
    const { recordData } = this.current;
    const count = recordData[gameType] ?? 0;
    const [classic, others] = halvesOf(count);
    if (gameType !== FRIENDS) recordData[gameType] = count + 1;
    else
      recordData[FRIENDS] = playType === CLASSIC ? wordOf(classic + 1, others) : wordOf(classic, others + 1);
    this.reportClientBuff();
  }

  getFirstWin(): boolean {
    return this.current.firstWinNum === 1;
  }
  setFirstWin(): void {
    this.current.firstWinNum = 1;
    this.reportClientBuff();
  }
  clearFirstWin(): void {
    this.current.firstWinNum = 0;
  }

  /** Whether the player has finished a match today. */
  getRecordLocalDays(): boolean {
    return this.current.recoreDays === dayMark();
  }
  setRecordLocalDays(): void {
    if (this.getRecordLocalDays()) return;
    this.current.recoreDays = dayMark();
    this.reportClientBuff();
  }

  getRetainUserTiemsForA(): number {
    return this.current.retainUserTiemsA ?? 0;
  }
  /** One more showing. */
  setRetainUserTiemsForA(): void {
    this.current.retainUserTiemsA = this.getRetainUserTiemsForA() + 1;
    this.reportClientBuff();
  }

  getRetainUserTreasureChest(): boolean {
    return this.current.retainUserTreasureChest === true;
  }
  setRetainUserTreasureChest(): void {
    this.current.retainUserTreasureChest = true;
    this.reportClientBuff();
  }

  /** Stores the record here and at the hall. What that has is heard first, so that nothing of it is lost. */
  reportClientBuff(): void {
    const text = this.store();
    if (this.isRequestBufferSucess) {
      upload(text);
      return;
    }
    this.fetch((told) => {
      if (!told) return;
      this.takeRecord({ ...told, ...marksOf(readRecord()) });
      upload(this.store());
    });
  }

  /** Writes the record on this device, and gives its text. */
  private store(): string {
    const { bubble, dice, theme } = DataModelManager.getModel('PersonalInfoModel').skins;
    const worn = { UsedBubbleSkinID: bubble, UsedDicSkinID: dice, UsedThemeSkinID: theme };
    const text = JSON.stringify(assign(this.current, worn));
    LocalManager.setString(storageKey(), text);
    return text;
  }

  private get current(): PlayRecord {
    this.record ??= readRecord();
    return this.record;
  }

  /** Joins the hall's copy with the one of this device: neither has seen all games. Skins chosen here stay on. */
  private takeRecord(told: PlayRecord): void {
    const own = readRecord();
    const recordData = Array.from(
      { length: Math.max(told.recordData.length, own.recordData.length) },
      (_, type) => mostOf(type, told.recordData[type] ?? 0, own.recordData[type] ?? 0),
    );
    const { UsedBubbleSkinID, UsedDicSkinID, UsedThemeSkinID } = { ...told, ...own };
    this.record = { ...own, ...told, recordData };
    const { skins } = DataModelManager.getModel('PersonalInfoModel');
    if (UsedBubbleSkinID) skins.bubble = UsedBubbleSkinID;
    if (UsedDicSkinID) skins.dice = UsedDicSkinID;
    if (UsedThemeSkinID) skins.theme = UsedThemeSkinID;
  }
}

/** Has the hall keep the record. Without a network the next change brings it, and the player is not bothered. */
function upload(text: string): void {
  if (NetworkManager.isNetworkValid()) MirvoFacade.getHallManager().reqUpdatePersonalInfoData(text, () => {});
}

/** What a record says besides the counts. */
const marksOf = ({ recordData: _, ...marks }: PlayRecord) => marks;

function mostOf(gameType: number, one: number, other: number): number {
  if (gameType !== FRIENDS) return Math.max(one, other);
  const [a, b] = [halvesOf(one), halvesOf(other)];
  return wordOf(Math.max(a[0], b[0]), Math.max(a[1], b[1]));
}

const dayMark = () => `LocalDays${LocalManager.getUin()}${new Date(clock.now()).getDay()}`;
const storageKey = () => `GameLocalRecordModel${LocalManager.getUin()}`;

function readRecord(): PlayRecord {
  return parseRecord(LocalManager.getString(storageKey()) ?? '');
}

/** Reads a record; an older form is only the list of counts. What cannot be read is empty. */
function parseRecord(text: string): PlayRecord {
  const counts = (list: unknown) => (Array.isArray(list) ? list.map((count) => Number(count) || 0) : []);
  if (!text.startsWith('{')) return { recordData: text ? counts(text.split(',')) : [] };
  try {
    const record = JSON.parse(text) as Partial<PlayRecord>;
    return { ...record, recordData: counts(record.recordData) };
  } catch {
    return { recordData: [] };
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GameLocalRecordModel: GameLocalRecordModel;
  }
}
DataModelManager.register('GameLocalRecordModel', GameLocalRecordModel);
