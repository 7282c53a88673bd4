import { copyFileSync, existsSync, mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";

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

/**
 * The file of a game beside another, which goes on untouched by it. It begins as a copy, and does so again once the other has
 * been played on.
 */
export function beside(file: string, name: string): string {
  const copy = join(dirname(file), `${name}.json`);
  const savedAt = (path: string): number => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;
  if (savedAt(file) > savedAt(copy)) copyFileSync(file, copy);
  return copy;
}
