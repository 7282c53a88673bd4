/** The same numbers from the same seed. */
export class Random {
  constructor(private state: number) {}

  /** A whole number from 0 up to `end`, without it. */
  int(end: number): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let t = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return Math.floor((((t ^ (t >>> 14)) >>> 0) / 2 ** 32) * end);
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
