type Value = BInt | number | string;

/** A whole number of any length. */
export class BInt {
  /** Anything but a decimal digit. */
  static readonly ErrRegExp = /\D/;
  /** Numbers with up to this many digits always fit a signed 32-bit integer. */
  static readonly Int32StrMax = 9;
  /** Flags of signs, which this class doesn't need. */
  static readonly MoreFlag = 1;
  static readonly Negative = 2;

  static get Zero(): BInt {
    return new BInt(0);
  }

  static get One(): BInt {
    return new BInt(1);
  }

  private value = 0n;

  constructor(value: Value) {
    this.setValue(value);
  }

  setValue(value: Value): this {
    this.value = BInt.read(value);
    return this;
  }

  /** `digitsOnly` leaves out the sign. */
  toString(digitsOnly = false): string {
    const text = this.value.toString();
    return digitsOnly ? text.replace("-", "") : text;
  }

  /** The number of digits. */
  get length(): number {
    return this.toString(true).length;
  }

  /** The sign: -1, 0 or 1. */
  get factor(): number {
    if (this.value > 0n) return 1;
    return this.value < 0n ? -1 : 0;
  }

  add(value: Value): BInt {
    return fromBigInt(this.value + BInt.read(value));
  }

  sub(value: Value): BInt {
    return fromBigInt(this.value - BInt.read(value));
  }

  /** Drops the remainder; dividing by 0 throws. */
  div(value: Value): BInt {
    return fromBigInt(this.value / BInt.read(value));
  }

  addSelf(value: Value): this {
    return this.setValue(this.add(value));
  }

  subSelf(value: Value): this {
    return this.setValue(this.sub(value));
  }

  divSelf(value: Value): this {
    return this.setValue(this.div(value));
  }

  comp(value: Value): BInt {
    return this.sub(value);
  }

  isGreaterThan(value: Value): boolean {
    return this.comp(value).factor > 0;
  }

  isLessThan(value: Value): boolean {
    return new BInt(value).isGreaterThan(this);
  }

  equals(value: Value): boolean {
    return this.value === BInt.read(value);
  }

  notEquals(value: Value): boolean {
    return !this.equals(value);
  }

  /** The digits in reverse order under the same sign. */
  reverse(): BInt {
    const digits = [...this.toString(true)].reverse().join("");
    return new BInt(this.factor < 0 ? `-${digits}` : digits);
  }

  reverseSelf(): this {
    return this.setValue(this.reverse());
  }

  private static read(value: Value): bigint {
    if (value instanceof BInt) return value.value;
    if (typeof value === "number") return BigInt(Math.trunc(value));
    const digits = value.replace(/^-/, "");
    if (!digits || BInt.ErrRegExp.test(digits)) throw new Error(`${value} is no whole number`);
    return BigInt(value);
  }
}

const fromBigInt = (value: bigint): BInt => new BInt(value.toString());
