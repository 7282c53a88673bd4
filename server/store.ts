import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";

/** A record kept in a file over restarts of the server. */
export class Store<T extends object> {
  readonly value: T;
  private saved = "";

  /** Without a file the record lives as long as the server. */
  constructor(
    initial: T,
    private readonly file?: string,
  ) {
    this.value = { ...initial, ...(file && existsSync(file) && (JSON.parse(readFileSync(file, "utf8")) as T)) };
  }

  save(): void {
    if (!this.file) return;
    const text = JSON.stringify(this.value);
    if (text === this.saved) return;
    this.saved = text;
    mkdirSync(dirname(this.file), { recursive: true });
    // A crash in the middle leaves the old file whole.
    writeFileSync(`${this.file}.new`, text);
    renameSync(`${this.file}.new`, this.file);
  }
}
