import { seededRandom } from "@/rules/random";

/** Random numbers that are always the same for a seed. */
export class Random {
  private readonly next: () => number;

  constructor(seed: number) {
    this.next = seededRandom(seed);
  }

  /** Returns an integer from 0 to `end` - 1. */
  int(end: number): number {
    return Math.floor(this.next() * end);
  }

  pick<T>(items: readonly T[]): T {
    return items[this.int(items.length)]!;
  }

  bytes(length: number): Uint8Array {
    return Uint8Array.from({ length }, () => this.int(256));
  }

  /** A copy with a few bytes changed, and now and then cut, grown or with a part moved. */
  damaged(bytes: Uint8Array): Uint8Array {
    let copy = bytes.slice();
    for (let times = 1 + this.int(3); times && copy.length; times--) {
      const at = this.int(copy.length);
      const kind = this.int(12);
      if (kind === 0) copy = copy.slice(0, at);
      else if (kind === 1) copy = Uint8Array.from([...copy.subarray(0, at), ...this.bytes(1 + this.int(8)), ...copy.subarray(at)]);
      else if (kind === 2) copy.copyWithin(at, this.int(copy.length));
      else if (kind < 6) copy[at]! ^= 1 << this.int(8);
      else copy[at] = this.pick([0, 1, 0x7f, 0x80, 0xff, this.int(256)]);
    }
    return copy;
  }
}
