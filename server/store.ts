import {
  appendFileSync, cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rm, rmSync, statSync, truncateSync, writeFileSync,
} from "node:fs";
import { appendFile, open } from "node:fs/promises";
import { dirname, extname, join } from "node:path";
import { Advice } from "../tools/Advice";
import { apply, type Difference, difference, type Fields, isWhole } from "./difference";

/** What has become of the record at a place. */
type Change = [place: readonly string[], difference: Difference];

/** Bytes of changes that are worth a new whole, unless that is larger. */
const WORTH = 8e6;
/** Milliseconds after which a full disk is tried again. */
const PAUSE = 1000;
/** A file that says by its time when players last went on. */
const PLAYED = "played";

/** A saved record: what it was like at the last save in the fields that may have changed since. */
interface Watched {
  record: Fields;
  place: readonly string[];
  before: Map<string, string | undefined>;
  touched: Set<Watched>;
}

const watched = new WeakMap<object, Watched>();

/** A field may change from now on. Whoever changes what is saved says so first, by `records`, `shared` or `change`. */
export function note(record: object, field: string): void {
  const one = watched.get(record);
  if (!one || one.before.has(field)) return;
  one.before.set(field, JSON.stringify(one.record[field]));
  one.touched.add(one);
}

/**
 * A saved game in a folder: `3.json` is the whole as it once was, and each line of `3.log` what one save has changed since. Now and
 * then a new whole begins, part by part, while others play; the one before it stays, in case the new one gets damaged.
 */
export class Store<T extends object> {
  readonly value: T;
  /** A field that changes all the time: it's saved with whatever else is. */
  along: (keyof T & string) | undefined;
  /** Players have gone on since the last save. */
  isPlayed = false;
  private readonly touched = new Set<Watched>();
  /** The log's number. */
  private number = 0;
  /** Bytes of the log, and how many are worth a new whole. */
  private size = 0;
  private worth = WORTH;
  /** Lines that aren't written yet, and further tries while the disk has no room for them. */
  private waiting = "";
  private next: NodeJS.Timeout | undefined;

  /** Without a folder the record lives as long as the server. */
  constructor(
    initial: T,
    private readonly folder?: string,
  ) {
    this.value = initial;
    if (!folder) return;
    adopt(folder);
    if (isBegun(folder)) this.value = load(folder, initial);
    else {
      const file = this.path("json");
      writeFileSync(`${file}.new`, [...pieces(initial)].join(""), { flush: true });
      renameSync(`${file}.new`, file);
      void flushNames(folder);
    }
    // Also that of a log whose whole was never done: what comes now has to follow it.
    this.number = Math.max(...readdirSync(folder).map((name) => parseInt(name) || 0));
    this.size = statSync(this.path("log"), { throwIfNoEntry: false })?.size ?? 0;
    this.begin(this.value, []);
  }

  /** The fields of what stands in this one are saved whenever they have changed, if the record is saved itself. */
  watch(record: object, field: string | number): void {
    const whole = watched.get(record);
    if (whole) this.begin((record as Fields)[field] as object, [...whole.place, `${field}`]);
  }

  private begin(record: object, place: string[]): void {
    watched.set(record, { record: record as Fields, place, before: new Map(), touched: this.touched });
  }

  save(): void {
    const changes: Change[] = [];
    for (const { record, place, before } of this.touched) {
      // An account may be called `__proto__`.
      const [then, now] = [Object.create(null) as Fields, Object.create(null) as Fields];
      for (const [field, text] of before) {
        const other = JSON.stringify(record[field]);
        if (other === text) continue;
        if (text !== undefined) then[field] = JSON.parse(text);
        if (other !== undefined) now[field] = JSON.parse(other);
      }
      before.clear();
      const found = difference(then, now);
      if (found) changes.push([place, found]);
    }
    this.touched.clear();
    if (changes.length) {
      if (this.along) changes.push([[], { set: { [this.along]: this.value[this.along] } }]);
      this.waiting += `${JSON.stringify(changes)}\n`;
    }
    if (this.waiting) this.write();
  }

  /** All that waits, or nothing: the disk may be full. */
  private write(): void {
    const log = this.path("log");
    const isStuck = !!this.next;
    try {
      // Half a line may be there since the last try.
      if (isStuck && existsSync(log)) truncateSync(log, this.size);
      if (this.isPlayed) writeFileSync(join(this.folder!, PLAYED), "");
      appendFileSync(log, this.waiting);
      this.isPlayed = false;
      this.size += Buffer.byteLength(this.waiting);
      this.waiting = "";
      if (isStuck) console.error("The game is saved again.");
      clearInterval(this.next);
      this.next = undefined;
    } catch (error) {
      if (!isStuck) console.error(`The game goes on, but can't be saved: ${(error as Error).message}`);
      this.next ??= setInterval(() => this.save(), PAUSE).unref();
    }
    if (this.size > this.worth) void this.renew();
  }

  /** What changes meanwhile goes to the next log, and is done once more on top of the new whole. */
  private async renew(): Promise<void> {
    const last = this.number;
    this.number++;
    this.size = 0;
    const [file, log] = [this.path("json"), this.path("log")];
    try {
      for (const part of pieces(this.value)) {
        appendFileSync(`${file}.new`, part);
        await new Promise(setImmediate);
      }
      for (this.save(); this.waiting; this.save()) await new Promise((next) => setTimeout(next, PAUSE).unref());
      // A power cut would take what the disk has yet to write, though the file had its name.
      for (const written of [log, `${file}.new`]) await appendFile(written, "", { flush: true });
      renameSync(`${file}.new`, file);
      void flushNames(this.folder!);
      this.worth = Math.max(WORTH, statSync(file).size);
      const before = Math.max(...numbersIn(this.folder!).filter((number) => number <= last));
      for (const name of readdirSync(this.folder!)) if (parseInt(name) < before) rmSync(join(this.folder!, name));
    } catch (error) {
      rm(`${file}.new`, { force: true }, () => {});
      console.error(`The saved game keeps its old whole: ${(error as Error).message}`);
    }
  }

  private path(kind: string): string {
    return join(this.folder!, `${this.number}.${kind}`);
  }
}

/** Has the disk keep the names in a folder, too, where the system lets one ask for that. */
async function flushNames(folder: string): Promise<void> {
  const names = await open(folder).catch(() => undefined);
  await names?.sync().catch(() => {});
  await names?.close();
}

/** The numbers of the wholes, the last one first. */
const numbersIn = (folder: string, kind = ".json"): number[] =>
  readdirSync(folder).filter((name) => extname(name) === kind).map((name) => parseInt(name)).sort((a, b) => b - a);

/** Whether there is a saved game, be it damaged. */
const isBegun = (folder: string): boolean => [".json", ".log"].some((kind) => numbersIn(folder, kind).length);

/** The text of a record, its larger fields part by part. */
function* pieces(record: object, depth = 2, start = ""): Generator<string> {
  let before = `${start}{`;
  for (const [field, value] of Object.entries(record)) {
    if (value === undefined) continue;
    const name = `${before}${JSON.stringify(field)}:`;
    if (depth > 1 && isWhole(value)) yield* pieces(value, depth - 1, name);
    else yield name + JSON.stringify(value);
    before = ",";
  }
  yield before === "," ? "}" : `${before}}`;
}

/** Once a saved game was a file, with the players' pictures beside it. The file moves last: as long as it's there, the move isn't over. */
function adopt(folder: string): void {
  mkdirSync(folder, { recursive: true });
  if (isBegun(folder) || !existsSync(`${folder}.json`)) return;
  const photos = join(dirname(folder), "photos");
  if (existsSync(photos)) renameSync(photos, join(folder, "photos"));
  renameSync(`${folder}.json`, join(folder, "0.json"));
}

/** The last whole that can be read, with all that has changed since. */
function load<T extends object>(folder: string, initial: T): T {
  const numbers = numbersIn(folder);
  for (const [i, number] of numbers.entries()) {
    const file = join(folder, `${number}.json`);
    const saved = parse(file, readFileSync(file, "utf8"));
    if (!saved) continue;
    // Beside the next whole the one before it stays, which has to be a good one.
    for (const damaged of numbers.slice(0, i)) rmSync(join(folder, `${damaged}.json`));
    const whole = { ...initial, ...saved };
    for (const later of numbersIn(folder, ".log").reverse()) if (later >= number) replay(join(folder, `${later}.log`), whole as Fields);
    return whole;
  }
  throw new Advice(`The saved game in ${folder} is damaged. Delete that folder to begin anew.`);
}

function replay(log: string, whole: Fields): void {
  const bytes = readFileSync(log);
  const size = bytes.lastIndexOf("\n") + 1;
  // Its last save was cut short, and nobody was told of what it had.
  if (size < bytes.length) truncateSync(log, size);
  for (const line of bytes.toString("utf8", 0, size).split("\n").slice(0, -1)) {
    for (const [place, difference] of (parse(log, line) ?? []) as Change[]) {
      apply(whole, place.reduceRight((inner, field) => ({ in: { [field]: inner } }), difference));
    }
  }
}

function parse(file: string, text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return void console.error(`${file} is damaged; the game goes on with what else has been saved.`);
  }
}

const playedAt = (folder: string): number => statSync(join(folder, PLAYED), { throwIfNoEntry: false })?.mtimeMs ?? 0;

/**
 * The folder of a game beside another, which goes on untouched by it. It begins as a copy, and does so again once the other has
 * been played on.
 */
export function beside(folder: string, name: string): string {
  adopt(folder);
  const copy = join(dirname(folder), name);
  if (!existsSync(copy) || playedAt(folder) > playedAt(copy)) {
    while (!copied(folder, `${copy}.new`));
    rmSync(copy, { recursive: true, force: true });
    renameSync(`${copy}.new`, copy);
  }
  return copy;
}

/** Copies a game that may be played meanwhile; nothing that has got a new whole since. */
function copied(folder: string, copy: string): boolean {
  const names = (): string => readdirSync(folder, { recursive: true }).join();
  const before = names();
  rmSync(copy, { recursive: true, force: true });
  try {
    // Without a filter some versions of Node end at once on Windows, where a folder's name has an umlaut.
    cpSync(folder, copy, { recursive: true, filter: () => true });
  } catch (error) {
    rmSync(copy, { recursive: true, force: true });
    if (names() === before) throw error;
  }
  return names() === before;
}
