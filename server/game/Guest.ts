import type { TimerId } from '@/base/clock';
import type { Incoming } from '../gateway/messages';
import type { Session } from '../gateway/Session';
import { type Holdings, nothing } from './Bank';
import type { Message } from './Message';
import { NOBODY } from './match';
import type { Room } from './rooms';
import type { Table } from './Table';
import type { Team } from './Team';

/** Who somebody is, as the others at a table see him. */
export interface Profile {
  uin: number;
  name: string;
  /** An address, or the name of a picture that every client has. */
  portrait: string;
  gender?: number;
  accountType?: number;
  clientType?: number;
}

/** Somebody in the rooms of this server: a player, as long as he has a seat also without a link, or a computer. */
export class Guest {
  /** His way here; absent while he is away, and for a computer. */
  session?: Session;
  table?: Table;
  seat = NOBODY;
  /** His request for a seat, while he waits for the answer. */
  asking?: Incoming;
  isReady = false;
  /** When something has come from him last, in ms of the running clock: his device may sleep with its link open. */
  heardAt = 0;
  /** Runs while others wait for him without a link. */
  missing?: TimerId;
  /** The room that he has entered. */
  room?: Room;
  team?: Team;
  /** The friends' room that he has been in last. */
  friends = 0;
  /** His bubble and his die, as he has sent them. */
  skin: Uint8Array = new Uint8Array();
  /** What a computer player has; the house pays for it. */
  purse: Holdings = { ...nothing };

  private letters?: Message[];

  constructor(
    /** Stays the same over reconnections: the others find his seat by it. */
    readonly id: number,
    public profile: Profile,
    readonly isComputer = false,
  ) {}

  /** Ready for a match, and there for it. */
  get canStart(): boolean {
    return this.isReady && (this.isComputer || this.session !== undefined);
  }

  send(...messages: Message[]): void {
    if (this.letters) this.letters.push(...messages);
    else this.session?.send(...messages);
  }

  /** What he is sent meanwhile reaches him in one piece. */
  sendTogether(work: () => void): void {
    const letters: Message[] = [];
    this.letters = letters;
    try {
      work();
    } finally {
      this.letters = undefined;
      this.send(...letters);
    }
  }
}
