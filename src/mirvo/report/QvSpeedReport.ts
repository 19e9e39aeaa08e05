import { callOnNextUpdate } from '../head/objects';
import { platform } from '../platform';
import { settings } from '../settings';

/** The steps that the framework measures. */
export const SPEED_ID = {
  /** A login, by its kind: any but the next one. */
  ZuliLogin: 20,
  PelmLogin: 21,
  /** Any login, up to the open hall link. */
  Login: 22,
  SafeLogin: 23,
  /** Opening a gateway link other than the game server's. */
  ConnectToHallFerrin: 24,
  ConnectToGameSvrFerrin: 25,
  BrimoCgi: 26,
} as const;

/** Measures how long steps take and reports it to the speed service. What is lost is not sent again. */
export class QvSpeedReport {
  private readonly starts = new Map<number, number>();
  /** Ms by speed id; the newest measure weighs half. */
  private readonly times = new Map<number, number>();
  private readonly calls = new Map<string, number>();
  private flags: number[] = [];

  /** The three numbers tell the speed service which application reports. */
  constructor(flag1: number, flag2: number, flag3: number) {
    this.setupFlag(flag1, flag2, flag3);
  }

  /** A flag that is no number switches the reports off. */
  setupFlag(flag1: number, flag2: number, flag3: number): void {
    this.flags = [flag1, flag2, flag3];
  }

  speedCheckStart(id: number): void {
    if (this.isValid()) this.starts.set(id, platform.now());
  }

  /** Ends a measure; `immediate` sends it by itself. */
  speedCheckEnd(id: number, immediate = false): void {
    const start = this.starts.get(id);
    if (start === undefined || !this.isValid()) return;
    this.starts.delete(id);
    const elapsed = platform.now() - start;
    if (immediate) callOnNextUpdate(() => this.send([[id, elapsed]]));
    else this.times.set(id, ((this.times.get(id) ?? elapsed) + elapsed) / 2);
  }

  /** Sends the measures, if there are enough of them, and forgets them in any case. */
  speedBatchReport(minimum = 1): void {
    if (this.times.size >= Math.max(minimum, 1)) this.send([...this.times]);
    this.times.clear();
  }

  /** Reports at every (`every` + 1)th call with the same key, and at the first one if asked. */
  batchReportWithLimit(key: string, sendFirst: boolean, every: number, minimum?: number): void {
    const call = (this.calls.get(key) ?? 0) + 1;
    this.calls.set(key, call);
    if ((call === 1 && sendFirst) || call % (every + 1) === 0) {
      callOnNextUpdate(() => this.speedBatchReport(minimum));
    }
  }

  private isValid(): boolean {
    return this.flags.every(Number.isFinite);
  }

  private send(times: [id: number, ms: number][]): void {
    const flags = this.flags.map((flag, index) => `flag${index + 1}=${flag}`);
    const measures = times.map(([id, ms]) => `${id}=${Math.trunc(ms)}`);
    if (settings.speedUrl) platform.ping(`${settings.speedUrl}?${[...flags, ...measures].join('&')}`);
  }
}

/** The framework's own measures. */
export const spc = new QvSpeedReport(7718, 244, 2);
