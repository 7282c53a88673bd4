const NOTHING: Uint8Array = new Uint8Array();
const utf8 = new TextDecoder("utf-8", { ignoreBOM: true });

/** Reads typed values from a byte array at a moving offset. A read past the end throws. */
export class BinaryReader {
  declare private _buffer: Uint8Array;
  declare private view: DataView;
  private _offset = 0;
  /** Numbers begin with their lowest byte. */
  private readonly _isLowBit = true;

  constructor(bytes = NOTHING) {
    this.init(bytes);
  }

  init(bytes: Uint8Array): void {
    this._buffer = bytes;
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
    this._offset = 0;
  }

  clear(): void {
    this.init(NOTHING);
  }

  get buffer(): Uint8Array {
    return this._buffer;
  }

  get length(): number {
    return this._buffer.length;
  }

  get offset(): number {
    return this._offset;
  }

  set offset(value: number) {
    this._offset = value;
  }

  get isReadEnd(): boolean {
    return this._offset >= this.length;
  }

  readByte(): number {
    return this._buffer[this.skip(1)]!;
  }

  readBoolean(): boolean {
    return this.readByte() !== 0;
  }

  readInt(): number {
    return this.view.getInt32(this.skip(4), this._isLowBit);
  }

  /** Exact up to 2^53. */
  readLong(): number {
    const at = this.skip(8);
    return this.view.getUint32(at, this._isLowBit) + this.view.getInt32(at + 4, this._isLowBit) * 2 ** 32;
  }

  readString(): string {
    const size = this.readInt();
    const at = this.skip(size);
    return size ? utf8.decode(this._buffer.subarray(at, at + size)) : "";
  }

  readNumber(): number {
    return Number(this.readString());
  }

  /** A copy of the next bytes. */
  readBytes(count: number): Uint8Array {
    const at = this.skip(count);
    return this._buffer.slice(at, at + count);
  }

  /** Moves past the next bytes and returns where they began. */
  skip(count: number): number {
    const at = this._offset;
    if (!(at >= 0 && count >= 0 && at + count <= this._buffer.length)) throw new RangeError(`${count} bytes at ${at} of ${this.length}`);
    this._offset = at + count;
    return at;
  }
}
