import {
  appendFileSync, cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rm, rmSync, statSync, truncateSync, writeFileSync,
} from "node:fs";
import { appendFile, open } from "node:fs/promises";
import { dirname, extname, join } from "node:path";
import { Advice } from "../tools/Advice";
import { apply, type Difference, difference, type Fields, isObject } from "./difference";

/** Field names from the whole game to a record in it. */
type Place = readonly string[];
type Change = [place: Place, difference: Difference];

/** Bytes of the log at which a new snapshot is written, or the last snapshot's size if larger. */
const MIN_LOG_SIZE = 8e6;
/** Milliseconds between attempts to write to a full disk. */
const RETRY_MILLISECONDS = 1000;
/** A file whose time says when the game was last played. */
const PLAYED = "played";

/** A record that is saved. */
interface Watched {
  record: Fields;
  place: Place;
  /** Fields that may have changed since the last save, with their JSON from then. */
  before: Map<string, string | undefined>;
  /** The store's records with such fields. */
  touched: Set<Watched>;
}

const watched = new WeakMap<object, Watched>();

/** Notes that a field may change. Call it before any change to saved data; `records`, `shared` and `change` do. */
export function noteChange(record: object, field: string): void {
  const entry = watched.get(record);
  if (!entry || entry.before.has(field)) return;
  entry.before.set(field, JSON.stringify(entry.record[field]));
  entry.touched.add(entry);
}

/**
 * A game saved in a folder: `3.json` is a snapshot, and each line of `3.log` holds the changes of one save since. A new snapshot is written
 * now and then, in parts, while the game goes on. The one before it stays, in case the new one gets damaged.
 */
export class Store<T extends object> {
  readonly value: T;
  /** A field that changes all the time. It's saved only along with others. */
  savedWithOthers: (keyof T & string) | undefined;
  /** Whether anybody has played since the last save. */
  isPlayed = false;
  private readonly touched = new Set<Watched>();
  /** Number of the log. */
  private number = 0;
  /** Bytes of the log. */
  private size = 0;
  /** Bytes of the log at which the next snapshot is written. */
  private maxLogSize = MIN_LOG_SIZE;
  /** Lines not written yet. */
  private unwritten = "";
  /** Tries again while the disk is full. */
  private retryTimer: NodeJS.Timeout | undefined;

  /** Without a folder nothing is saved. */
  constructor(
    initial: T,
    private readonly folder?: string,
  ) {
    this.value = initial;
    if (!folder) return;
    moveOldGame(folder);
    if (isBegun(folder)) this.value = load(folder, initial);
    else {
      const file = this.path("json");
      writeFileSync(`${file}.new`, [...pieces(initial)].join(""), { flush: true });
      renameSync(`${file}.new`, file);
      void flushNames(folder);
    }
    // Includes a log whose snapshot was never finished: new changes have to follow it.
    this.number = Math.max(...readdirSync(folder).map((name) => parseInt(name) || 0));
    this.size = statSync(this.path("log"), { throwIfNoEntry: false })?.size ?? 0;
    this.begin(this.value, []);
  }

  /** Saves changes to the fields of `record[field]`, provided that `record` is watched itself. */
  watch(record: object, field: string | number): void {
    const parent = watched.get(record);
    if (parent) this.begin((record as Fields)[field] as object, [...parent.place, `${field}`]);
  }

  private begin(record: object, place: Place): void {
    watched.set(record, { record: record as Fields, place, before: new Map(), touched: this.touched });
  }

  save(): void {
    const changes: Change[] = [];
    for (const { record, place, before } of this.touched) {
      // Without prototypes, as an account may be called `__proto__`.
      const oldFields = Object.create(null) as Fields;
      const newFields = Object.create(null) as Fields;
      for (const [field, oldText] of before) {
        const newText = JSON.stringify(record[field]);
        if (newText === oldText) continue;
        if (oldText !== undefined) oldFields[field] = JSON.parse(oldText);
        if (newText !== undefined) newFields[field] = JSON.parse(newText);
      }
      before.clear();
      const changedFields = difference(oldFields, newFields);
      if (changedFields) changes.push([place, changedFields]);
    }
    this.touched.clear();
    if (changes.length) {
      if (this.savedWithOthers) changes.push([[], { set: { [this.savedWithOthers]: this.value[this.savedWithOthers] } }]);
      this.unwritten += `${JSON.stringify(changes)}\n`;
    }
    if (this.unwritten) this.write();
  }

  /** Writes all pending lines, or none if the disk is full. */
  private write(): void {
    const log = this.path("log");
    const isStuck = !!this.retryTimer;
    try {
      // The last attempt may have written half a line.
      if (isStuck && existsSync(log)) truncateSync(log, this.size);
      if (this.isPlayed) writeFileSync(join(this.folder!, PLAYED), "");
      appendFileSync(log, this.unwritten);
      this.isPlayed = false;
      this.size += Buffer.byteLength(this.unwritten);
      this.unwritten = "";
      if (isStuck) console.error("The game is saved again.");
      clearInterval(this.retryTimer);
      this.retryTimer = undefined;
    } catch (error) {
      if (!isStuck) console.error(`The game goes on, but can't be saved: ${(error as Error).message}`);
      this.retryTimer ??= setInterval(() => this.save(), RETRY_MILLISECONDS).unref();
    }
    if (this.size > this.maxLogSize) void this.writeSnapshot();
  }

  /** Writes a new snapshot. Changes during that go to the next log, which is applied on top of it. */
  private async writeSnapshot(): Promise<void> {
    const last = this.number;
    this.number++;
    this.size = 0;
    const file = this.path("json");
    const log = this.path("log");
    try {
      for (const part of pieces(this.value)) {
        appendFileSync(`${file}.new`, part);
        await new Promise(setImmediate);
      }
      this.save();
      // A full disk leaves lines unwritten.
      while (this.unwritten) {
        await new Promise((next) => setTimeout(next, RETRY_MILLISECONDS).unref());
        this.save();
      }
      // Flush before the rename, or a power cut could leave a named file without its content.
      for (const written of [log, `${file}.new`]) await appendFile(written, "", { flush: true });
      renameSync(`${file}.new`, file);
      void flushNames(this.folder!);
      this.maxLogSize = Math.max(MIN_LOG_SIZE, statSync(file).size);
      const backup = Math.max(...numbersIn(this.folder!).filter((number) => number <= last));
      for (const name of readdirSync(this.folder!)) if (parseInt(name) < backup) rmSync(join(this.folder!, name));
    } catch (error) {
      rm(`${file}.new`, { force: true }, () => {});
      console.error(`The saved game keeps its last snapshot: ${(error as Error).message}`);
    }
  }

  private path(kind: string): string {
    return join(this.folder!, `${this.number}.${kind}`);
  }
}

/** Flushes the file names of a folder to disk, where the system allows it. */
async function flushNames(folder: string): Promise<void> {
  const names = await open(folder).catch(() => undefined);
  await names?.sync().catch(() => {});
  await names?.close();
}

/** Numbers of the snapshots, or of the logs (`.log`), the highest first. */
const numbersIn = (folder: string, extension = ".json"): number[] =>
  readdirSync(folder).filter((name) => extname(name) === extension).map((name) => parseInt(name)).sort((a, b) => b - a);

/** Whether there is a saved game, be it damaged. */
const isBegun = (folder: string): boolean => [".json", ".log"].some((extension) => numbersIn(folder, extension).length);

/** The JSON of a record, with its larger fields in parts. */
function* pieces(record: object, depth = 2, start = ""): Generator<string> {
  let separator = `${start}{`;
  for (const [field, value] of Object.entries(record)) {
    if (value === undefined) continue;
    const name = `${separator}${JSON.stringify(field)}:`;
    if (depth > 1 && isObject(value)) yield* pieces(value, depth - 1, name);
    else yield name + JSON.stringify(value);
    separator = ",";
  }
  yield separator === "," ? "}" : `${separator}}`;
}

/** Moves a game of the older format into the folder. Its file moves last, so that an interrupted move starts again. */
function moveOldGame(folder: string): void {
  mkdirSync(folder, { recursive: true });
  if (isBegun(folder) || !existsSync(`${folder}.json`)) return;
  const photos = join(dirname(folder), "photos");
  if (existsSync(photos)) renameSync(photos, join(folder, "photos"));
  renameSync(`${folder}.json`, join(folder, "0.json"));
}

/** Loads the last readable snapshot, with all changes since. */
function load<T extends object>(folder: string, initial: T): T {
  const numbers = numbersIn(folder);
  for (const [index, number] of numbers.entries()) {
    const file = join(folder, `${number}.json`);
    const saved = parse(file, readFileSync(file, "utf8"));
    if (!saved) continue;
    // Only a readable snapshot may stay as the backup of the next one.
    for (const damaged of numbers.slice(0, index)) rmSync(join(folder, `${damaged}.json`));
    const value = { ...initial, ...saved };
    const logs = numbersIn(folder, ".log").filter((log) => log >= number);
    for (const log of logs.reverse()) replay(join(folder, `${log}.log`), value as Fields);
    return value;
  }
  throw new Advice(`The saved game in ${folder} is damaged. Delete that folder to begin anew.`);
}

function replay(log: string, game: Fields): void {
  const bytes = readFileSync(log);
  const size = bytes.lastIndexOf("\n") + 1;
  // The last save was cut short. Nobody was told of its changes.
  if (size < bytes.length) truncateSync(log, size);
  for (const line of bytes.toString("utf8", 0, size).split("\n").slice(0, -1)) {
    for (const [place, difference] of (parse(log, line) ?? []) as Change[]) {
      const fromRoot = place.reduceRight<Difference>((inner, field) => ({ in: { [field]: inner } }), difference);
      apply(game, fromRoot);
    }
  }
}

function parse(file: string, text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    console.error(`${file} is damaged; the game goes on with what else has been saved.`);
    return undefined;
  }
}

const playedAt = (folder: string): number => statSync(join(folder, PLAYED), { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** Returns the folder of a copy of the game, which leaves the original untouched. It's copied anew once the original has been played on. */
export function copyGame(folder: string, name: string): string {
  moveOldGame(folder);
  const copy = join(dirname(folder), name);
  if (!existsSync(copy) || playedAt(folder) > playedAt(copy)) {
    while (!tryCopy(folder, `${copy}.new`));
    rmSync(copy, { recursive: true, force: true });
    renameSync(`${copy}.new`, copy);
  }
  return copy;
}

/** Copies a game that may be in use. Returns false if a new snapshot came meanwhile. */
function tryCopy(folder: string, copy: string): boolean {
  const names = (): string => readdirSync(folder, { recursive: true }).join();
  const before = names();
  rmSync(copy, { recursive: true, force: true });
  try {
    // Without a filter, some versions of Node crash on Windows if a folder's name has an umlaut.
    cpSync(folder, copy, { recursive: true, filter: () => true });
  } catch (error) {
    rmSync(copy, { recursive: true, force: true });
    if (names() === before) throw error;
  }
  return names() === before;
}
