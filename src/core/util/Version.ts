import { ConstDefine } from '../const/ConstDefine';
import { host } from './host';

/** A version X.Y.Z. A text that is none has no valid code, and every comparison with it is false. */
export class Version {
  readonly X: number;
  readonly Y: number;
  readonly Z: number;

  constructor(text?: string) {
    const [x = '', y = '', z = ''] = (text || '1.0.0').split('.');
    this.X = Number.parseInt(x, 10);
    this.Y = Number.parseInt(y, 10);
    this.Z = Number.parseInt(z, 10);
  }

  /** The running client's version. */
  static get Current(): Version {
    return new Version(host.packageVersion() ?? ConstDefine.GAME_VERSION);
  }

  /** The running version in one 32-bit number, a byte each. */
  static getGameVerValue(): number {
    const { X, Y, Z } = Version.Current;
    return (X << 24) | (Y << 16) | (Z << 8);
  }

  /** Whether the running version lies between two others, both included. */
  static isVersion(min: string, max: string): boolean {
    const code = Version.Current.VersionCode;
    return new Version(min).VersionCode <= code && code <= new Version(max).VersionCode;
  }

  /** The number that configuration tables compare; only exact for parts below 10. */
  get VersionCode(): number {
    return 10000 * this.X + 1000 * this.Y + 10 * this.Z;
  }

  get VersionName(): string {
    return `${this.X}.${this.Y}.${this.Z}`;
  }

  /** Negative when this is the older one, positive when it is the newer one. */
  CompareTo(other: Version): number {
    return this.X - other.X || this.Y - other.Y || this.Z - other.Z;
  }
}

/** Whether the running version passes a rule such as "1.1.0-9.9.9;1.5.8": a window, then versions left out. */
export function isShowVersion(rule?: string): boolean {
  if (!rule) return true;
  const [window = '', ...leftOut] = rule.split(';');
  const code = Version.Current.VersionCode;
  if (leftOut.some((version) => new Version(version).VersionCode === code)) return false;
  const [min, max, ...more] = window.split('-');
  return min !== undefined && max !== undefined && more.length === 0 && isVersion(min, max);
}

/** Whether the running version lies between two others, both included. */
export const isVersion = Version.isVersion;
