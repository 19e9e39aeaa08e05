import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { random } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { sendOrKeep } from './waiting';

const DIGITS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';

/** Tells some reports apart by A/B group; 1001 until a group is known. */
export let abTestValue = 1001;

export const version = () => Version.Current.VersionName;
export const tell = (type: number, subtype: number, ...values: (string | number)[]) =>
  MirvoFacade.getCore().notifySNSReport(type, subtype, ...values);

export function SetAbTestType(value: number): void {
  abTestValue = value;
}

/** The game's own statistics. They wait on the device while the servers cannot be reached. */
export const SNSReport = {
  notifyReport(
    reportType: number,
    type: number,
    clickModel: string | number = 0,
    playingType = 0,
    playerNum = 0,
    coins = 0,
    abTestType = abTestValue,
  ): void {
    const report = { type, clickModel, playingType, playerNum, coins, abTestType };
    sendOrKeep(reportType, report, (kept) => {
      const { clickModel, playingType, playerNum, coins, abTestType } = kept;
      tell(reportType, kept.type, clickModel, playingType, playerNum, version(), coins, abTestType);
    });
  },

  /** A random text of the first `radix` digits; without a length, a random id of the usual form. */
  uuid(length?: number, radix = DIGITS.length): string {
    const digit = (digits: number) => DIGITS[Math.floor(digits * random())] as string;
    if (length) return Array.from({ length }, () => digit(radix)).join('');
    const variant = () => DIGITS[8 + Math.floor(4 * random())] as string;
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (mark) =>
      mark === 'x' ? digit(16) : variant(),
    );
  },
};

host.notifyReport = (type, subtype) => SNSReport.notifyReport(type, subtype);
