const utf8 = new TextEncoder();

/** Appends typed values to a growing byte array; `BinaryReader` takes each back by a read of the same name. */
export class BinaryWriter {
  private _buffer = new Uint8Array(64);
  private view = new DataView(this._buffer.buffer);
  private _offset = 0;
  private written = 0;

  /** The bytes written so far. */
  get sourceBuffer(): Uint8Array {
    return this._buffer.subarray(0, this.written);
  }

  get length(): number {
    return this.written;
  }

  get offset(): number {
    return this._offset;
  }

  set offset(value: number) {
    this._offset = value;
  }

  writeByte(value: number): void {
    const at = this.grow(1);
    this._buffer[at] = value;
  }

  writeBoolean(value: boolean): void {
    this.writeByte(value ? 1 : 0);
  }

  writeInt(value: number): void {
    if ((value | 0) !== value) throw new RangeError(`${value} is no 32-bit integer`);
    const at = this.grow(4);
    this.view.setInt32(at, value, true);
  }

  writeLong(value: number): void {
    if (!Number.isSafeInteger(value)) throw new RangeError(`${value} is no exact integer`);
    const at = this.grow(8);
    this.view.setBigInt64(at, BigInt(value), true);
  }

  writeString(text: string): void {
    const bytes = utf8.encode(text);
    this.writeInt(bytes.length);
    this.append(bytes);
  }

  writeNumber(value?: number | null): void {
    this.writeString(String(value ?? 0));
  }

  writeBinary(other: BinaryWriter): void {
    this.append(other.sourceBuffer);
  }

  private append(bytes: Uint8Array): void {
    const at = this.grow(bytes.length);
    this._buffer.set(bytes, at);
  }

  /** Makes room for the next bytes, moves past them and returns where they begin. */
  private grow(count: number): number {
    const at = this._offset;
    const end = at + count;
    if (end > this._buffer.length) {
      const bigger = new Uint8Array(Math.max(end, this._buffer.length * 2));
      bigger.set(this._buffer);
      this._buffer = bigger;
      this.view = new DataView(bigger.buffer);
    }
    this._offset = end;
    this.written = Math.max(this.written, end);
    return at;
  }
}
