import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';

interface PlayRecord {
  /** Games started, by game type. */
  recordData: number[];
  /** Times that the offer to stay was shown to group "A". */
  retainUserTiemsA?: number;
  /** The chest for staying was given to group "B". */
  retainUserTreasureChest?: boolean;
}

/** What the player has played and been offered. It is kept on this device. */
export class GameLocalRecordModel extends DataModelBase {
  private record?: PlayRecord;

  /** Reads the logged-in player's record; calls back when it is there. */
  requestClientBuff(done?: () => void): void {
    this.record = readRecord();
    done?.();
  }

  /** Forgets the offers shown to the player before; `requestClientBuff` follows. */
  clearPlayerInfo(): void {
    const { recordData } = this.current;
    this.record = { recordData };
  }

  /** Games of a type that were started. */
  getTypeRecords(gameType: number): number {
    return Number(this.current.recordData[gameType]) || 0;
  }

  /** One more game of a type was started. */
  addTypeRecords(gameType: number): void {
    this.current.recordData[gameType] = this.getTypeRecords(gameType) + 1;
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

  /** Stores the record. */
  private reportClientBuff(): void {
    LocalManager.setString(storageKey(), JSON.stringify(this.current));
  }

  private get current(): PlayRecord {
    this.record ??= readRecord();
    return this.record;
  }
}

const storageKey = () => `GameLocalRecordModel${LocalManager.getUin()}`;

function readRecord(): PlayRecord {
  const stored = LocalManager.getJson<Partial<PlayRecord>>(storageKey());
  return { ...stored, recordData: stored?.recordData ?? [] };
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GameLocalRecordModel: GameLocalRecordModel;
  }
}
DataModelManager.register('GameLocalRecordModel', GameLocalRecordModel);
