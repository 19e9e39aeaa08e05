/** How much an owner may have, beside one who has 1. */
type ShareOf = (name: unknown) => number;

/** With so many members it is time to forget those that are as good as new. */
const MANY = 100;

/** Somebody who is served in turn: a block of addresses, an address in it, one of its links; or all together. */
class Party<Work> {
  /** Ms that it has been served, for each share that it has. */
  private used = 0;
  /** What the member had used that was served last. Who comes anew starts from there, neither before nor behind others. */
  private level = 0;
  /** When the last one who waited was served. */
  private idleSince = 0;
  private many = MANY;
  private readonly members = new Map<unknown, Party<Work>>();
  /** Those who wait, in the order in which they came. */
  private readonly waiting = new Set<Party<Work>>();
  private readonly works: Work[] = [];

  constructor(
    private readonly name: unknown,
    private readonly shareOf: ShareOf,
  ) {}

  get isWaiting(): boolean {
    return this.works.length > 0 || this.waiting.size > 0;
  }

  add(work: Work, [name, ...rest]: readonly unknown[]): void {
    if (name === undefined) {
      this.works.push(work);
      return;
    }
    // What was used is forgotten while nobody wants anything.
    if (this.waiting.size === 0) this.level += performance.now() - this.idleSince;
    const member = this.members.get(name) ?? this.welcome(name);
    if (!this.waiting.has(member)) member.used = Math.max(member.used, this.level);
    this.waiting.add(member);
    member.add(work, rest);
  }

  /** The next work, and notes whose it is. */
  take(owners: Party<Work>[]): Work | undefined {
    owners.push(this);
    if (this.works.length > 0) return this.works.shift();
    let next: Party<Work> | undefined;
    for (const member of this.waiting) if (!next || member.used < next.used) next = member;
    if (!next) return undefined;
    this.level = next.used;
    const work = next.take(owners);
    if (!next.isWaiting) this.waiting.delete(next);
    if (this.waiting.size === 0) this.idleSince = performance.now();
    return work;
  }

  charge(ms: number): void {
    this.used += ms / this.shareOf(this.name);
  }

  private welcome(name: unknown): Party<Work> {
    if (this.members.size >= this.many) {
      for (const [other, member] of this.members) {
        if (!member.isWaiting && member.used <= this.level) this.members.delete(other);
      }
      this.many = Math.max(MANY, 2 * this.members.size);
    }
    const member = new Party<Work>(name, this.shareOf);
    this.members.set(name, member);
    return member;
  }
}

/** A work whose turn has come. */
export interface Turn<Work> {
  work: Work;
  /** Notes how long it took, or a part of it. */
  charge(ms: number): void;
}

/**
 * Whose turn it is, of all who wait: his whom it has taken least time to serve. Whatever is dear, it is those who ask for
 * it that wait.
 */
export class Turns<Work> {
  private readonly all: Party<Work>;

  constructor(shareOf: ShareOf = () => 1) {
    this.all = new Party(undefined, shareOf);
  }

  /** Has a work wait. Its owner is named by all that he belongs to, the largest block first. */
  add(owner: readonly unknown[], work: Work): void {
    this.all.add(work, owner);
  }

  get isWaiting(): boolean {
    return this.all.isWaiting;
  }

  take(): Turn<Work> | undefined {
    const owners: Party<Work>[] = [];
    const work = this.all.take(owners);
    if (work === undefined) return undefined;
    return {
      work,
      charge: (ms) => {
        for (const owner of owners) owner.charge(ms);
      },
    };
  }
}
