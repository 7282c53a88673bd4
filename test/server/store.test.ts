import fs, { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmdirSync, rmSync, truncateSync, writeFileSync } from "node:fs";
import { syncBuiltinESMExports } from "node:module";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { change } from "../../server/attempt";
import { apply, difference, type Fields } from "../../server/difference";
import { copyGame, noteChange, Store } from "../../server/store";
import { Random } from "../../soak/support/Random";
import { eventually } from "../support/eventually";

let folder: string;
let told: string[];
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "store-"));
  told = [];
  vi.spyOn(console, "error").mockImplementation((text: string) => void told.push(text));
});
afterEach(() => {
  vi.restoreAllMocks();
  syncBuiltinESMExports();
  rmSync(folder, { recursive: true });
});

const begin = { points: 0, shared: {} as Record<string, unknown>, accounts: {} as Record<string, { gold: number }> };
const saved = (): string => join(folder, "game");
function open(): { store: Store<typeof begin>; value: typeof begin; earn(points: number): void } {
  const store = new Store(structuredClone(begin), saved());
  const { value } = store;
  store.watch(value, "accounts");
  const earn = (points: number): void => {
    change(value, { points });
    store.save();
  };
  return { store, value, earn };
}
const file = (name: string): string => join(saved(), name);

test("differences lead from any moment since to the same end, whatever has come, gone or changed its kind", () => {
  const random = new Random(7);
  const make = (depth: number): unknown => {
    const kind = random.int(depth ? 4 : 2);
    const size = random.int(4);
    if (kind < 2) return kind ? random.int(3) : null;
    const list = Array.from({ length: size }, () => make(depth - 1));
    return kind === 2 ? list : Object.fromEntries(list.map((value) => [["a", "b", "__proto__", "0"][random.int(4)], value]));
  };
  const plain = (value: unknown): Fields => JSON.parse(JSON.stringify(value)) as Fields;
  for (let round = 0; round < 500; round++) {
    const states = Array.from({ length: 5 }, () => plain({ whole: make(4), rest: make(2) }));
    const differences = states.slice(1).map((state, i) => difference(states[i]!, state));
    for (const state of states) {
      const later = plain(state);
      for (const one of differences) if (one) apply(later, plain(one));
      expect(JSON.stringify(sorted(later))).toBe(JSON.stringify(sorted(states.at(-1))));
    }
  }
});

/** The order of fields says nothing. */
function sorted(value: unknown): unknown {
  if (typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map(sorted);
  return Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)).map(([field, inner]) => [field, sorted(inner)]);
}

test("a save that was cut short never was; the next ones follow the last complete one", () => {
  const { earn } = open();
  earn(1);
  earn(2);
  truncateSync(file("0.log"), readFileSync(file("0.log")).length - 3);
  const second = open();
  expect(second.value.points).toBe(1);
  second.earn(3);
  expect([open().value.points, told]).toEqual([3, []]);
});

test("a new snapshot is written while others play, and a damaged one is made up for by the one before it", async () => {
  const first = open();
  for (const name of ["Luna", "Rex", "Bella"]) change(first.value.accounts, { [name]: { gold: 0 } });
  first.store.watch(first.value.accounts, "Rex");
  noteChange(first.value.shared, "Chat");
  change(first.value, { shared: { Chat: "woof".repeat(3e6) } });
  first.store.save();
  for (let points = 1; !existsSync(file("1.json")); points++) {
    change(first.value.accounts.Rex!, { gold: points });
    first.earn(points);
    await new Promise(setImmediate);
  }
  const { points, accounts } = first.value;
  expect(points).toBeGreaterThan(3);
  expect(open().value).toMatchObject({ points, accounts });
  writeFileSync(file("1.json"), "{");
  const second = open();
  expect(second.value).toMatchObject({ points, accounts });
  expect(told).toEqual([expect.stringContaining("1.json is damaged")]);
  change(second.value, { shared: { Chat: "wuff".repeat(3e6) } });
  second.earn(points + 1);
  await eventually(() => expect(existsSync(file("2.json"))).toBe(true));
  writeFileSync(file("2.json"), "{");
  expect(open().value).toMatchObject({ points: points + 1, accounts });
  writeFileSync(file("0.json"), "");
  expect(open).toThrow("Delete that folder to begin anew");
});

test("a server that was killed while a new snapshot was written goes on behind its last change", async () => {
  open().earn(1);
  fs.renameSync(file("0.log"), file("1.log"));
  writeFileSync(file("1.json.new"), '{"points":');
  const { value, earn } = open();
  change(value, { shared: { Chat: "woof".repeat(3e6) } });
  earn(2);
  expect(open().value.points).toBe(2);
  await eventually(() => expect(existsSync(file("2.json"))).toBe(true));
  expect([open().value.points, told]).toEqual([2, []]);
});

test("without room on the disk the game goes on, says so once, and saves all as soon as there's room", async () => {
  const { earn } = open();
  earn(1);
  const write = vi.spyOn(fs, "appendFileSync").mockImplementation((path) => {
    fs.writeFileSync(path as string, "half a li", { flag: "a" });
    throw new Error("ENOSPC: no space left on device");
  });
  syncBuiltinESMExports();
  earn(2);
  earn(3);
  expect(told).toEqual(["The game goes on, but can't be saved: ENOSPC: no space left on device"]);
  write.mockRestore();
  syncBuiltinESMExports();
  await eventually(() => expect(told).toHaveLength(2));
  expect([open().value.points, told.length]).toEqual([3, 2]);
});

test.each(["0.log", "played"])("what waits for %s is saved as the server ends, though nothing has changed since", (name) => {
  const { store, earn } = open();
  mkdirSync(file(name));
  store.isPlayed = true;
  earn(1);
  earn(2);
  expect(told).toEqual([expect.stringContaining("can't be saved")]);
  rmdirSync(file(name));
  store.save();
  expect(open().value.points).toBe(2);
});

test("a new snapshot waits for the changes that it needs, and one that can't be written for the next", async () => {
  const { value, earn } = open();
  const grow = (): void => change(value, { shared: { Chat: value.points + "woof".repeat(3e6) } });
  const pass = async (): Promise<void> => {
    for (let i = 0; i < 20; i++) await new Promise(setImmediate);
  };
  mkdirSync(file("1.json.new"));
  grow();
  earn(1);
  await pass();
  expect(told.splice(0)).toEqual([expect.stringContaining("keeps its last snapshot")]);
  mkdirSync(file("2.log"));
  grow();
  earn(2);
  earn(3);
  await pass();
  expect(existsSync(file("2.json"))).toBe(false);
  rmdirSync(file("2.log"));
  await eventually(() => expect(existsSync(file("2.json"))).toBe(true));
  expect(open().value.points).toBe(3);
});

test("a first start without room leaves nothing that the next one would take for a saved game", () => {
  vi.spyOn(fs, "writeFileSync").mockImplementationOnce((path) => {
    fs.appendFileSync(path as string, "");
    throw new Error("ENOSPC: no space left on device");
  });
  syncBuiltinESMExports();
  expect(open).toThrow("no space left");
  expect(open().value).toEqual(begin);
});

test("a game whose snapshots are gone isn't silently begun anew", () => {
  open().earn(1);
  rmSync(file("0.json"));
  expect(open).toThrow("Delete that folder to begin anew");
});

test.each([[[]], [["game"]], [["game", "game/photos"]]])(
  "a game that was saved in one file goes on in its folder, with its pictures, also if %j were there as the move stopped", (made) => {
    writeFileSync(`${saved()}.json`, JSON.stringify({ points: 5 }));
    for (const name of [...made, ...(made.length < 2 ? ["photos"] : [])]) mkdirSync(join(folder, name));
    expect([open().value.points, readdirSync(folder), existsSync(file("photos"))]).toEqual([5, ["game"], true]);
  },
);

test("a copy begins again if the game has got a new snapshot meanwhile", () => {
  open().earn(1);
  writeFileSync(file("1.json.new"), JSON.stringify({ points: 2 }));
  const copy = vi.spyOn(fs, "cpSync").mockImplementationOnce(() => {
    fs.renameSync(file("1.json.new"), file("1.json"));
    throw new Error("ENOENT: no such file or directory");
  });
  syncBuiltinESMExports();
  expect(new Store(begin, copyGame(saved(), "friday")).value.points).toBe(2);
  copy.mockImplementation(() => {
    throw new Error("ENOSPC: no space left on device");
  });
  expect(() => copyGame(saved(), "saturday")).toThrow("no space left");
});
