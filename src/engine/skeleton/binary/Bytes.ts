const utf8 = new TextDecoder("utf-8", { fatal: true });

/** Reads the numbers and texts of a binary skeleton, one after another. Whatever can't be right is an error. */
export class Bytes {
  private at = 0;
  private readonly view: DataView;

  constructor(private readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  /** How many are still to be read. */
  get left(): number {
    return this.bytes.length - this.at;
  }

  readonly byte = (): number => this.view.getUint8(this.skip(1));
  readonly short = (): number => this.view.getUint16(this.skip(2));
  readonly int = (): number => this.view.getInt32(this.skip(4));

  readonly float = (): number => {
    const value = this.view.getFloat32(this.skip(4));
    if (!Number.isFinite(value)) throw new Error(`a number is ${value}`);
    return value;
  };

  readonly bool = (): boolean => {
    const value = this.byte();
    if (value > 1) throw new Error(`${value} is neither yes nor no`);
    return value === 1;
  };

  /** Seven bits a byte, lowest first. The top bit says that another byte follows. */
  readonly signed = (): number => {
    let value = 0;
    for (let shift = 0; shift < 35; shift += 7) {
      const byte = this.byte();
      value |= (byte & 127) << shift;
      if (byte < 128) return value;
    }
    throw new Error("a number has no end");
  };

  readonly natural = (): number => this.signed() >>> 0;

  /** 0, 1, 2, 3 stand for 0, -1, 1, -2. */
  readonly zigzag = (): number => {
    const value = this.natural();
    return (value >>> 1) ^ -(value & 1);
  };

  /** A length of 0 stands for null, 1 for the empty text. */
  readonly text = (): string | null => {
    const length = this.natural();
    if (!length) return null;
    const start = this.skip(length - 1);
    return utf8.decode(this.bytes.subarray(start, this.at));
  };

  readonly name = (): string => {
    const name = this.text();
    if (name === null) throw new Error("a name is missing");
    return name;
  };

  /** Colours as hexadecimal text. */
  readonly color = (): string => (this.int() >>> 0).toString(16).padStart(8, "0");

  readonly dark = (): string | undefined => {
    const color = this.int();
    return color === -1 ? undefined : (color & 0xffffff).toString(16).padStart(6, "0");
  };

  list<T>(read: (index: number) => T, length = this.natural()): T[] {
    // Each entry has a byte or more.
    if (length > this.left) throw new Error("it ends too early");
    return Array.from({ length }, (_, i) => read(i));
  }

  /** Returns the entry whose number is read. */
  readonly pick = <T>(choices: readonly T[], index = this.natural()): T => {
    if (index >= choices.length) throw new Error(`entry ${index} of ${choices.length} is asked for`);
    return choices[index]!;
  };

  private skip(length: number): number {
    if (length > this.left) throw new Error("it ends too early");
    this.at += length;
    return this.at - length;
  }
}
