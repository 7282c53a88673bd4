import { isDeepStrictEqual } from "node:util";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { bool, int32, int64, list, map, message, obj, string, uint32 } from "@/extension/socket/fields";
import { readFrames, writeFrame } from "@/extension/socket/Frame";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { compress } from "@/extension/zlib/compress";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import type { Random } from "./support/Random";

class Part extends message({ code: uint32, name: string }) {}
class Whole extends message({
  err: int32,
  id: int64,
  on: bool,
  part: obj(() => Part),
  parts: list(obj(() => Part)),
  codes: list(uint32),
  names: map(uint32, string),
}) {}

/** A parser of outside data, and a generator of valid input for it. */
interface Subject {
  read(bytes: Uint8Array): unknown;
  make(random: Random): Uint8Array;
}

const text = (random: Random): string => Array.from({ length: random.int(12) }, () => random.pick(["a", "犬", "🐶", "0"])).join("");
const part = (random: Random): object => ({ code: random.int(2 ** 32), name: text(random) });
const some = <T>(random: Random, make: (random: Random) => T): T[] => Array.from({ length: random.int(5) }, () => make(random));
const names = (random: Random): Dictionary => {
  const all = new Dictionary();
  for (const name of some(random, text)) all.add(random.int(300), name);
  return all;
};
const whole = (random: Random): object => ({
  err: random.int(300) - 150,
  id: random.int(2 ** 53),
  on: !random.int(2),
  part: part(random),
  parts: new List(...some(random, part)),
  codes: new List(...some(random, () => random.int(2 ** 20))),
  names: names(random),
});
const frame = (random: Random): Uint8Array =>
  writeFrame({ sid: random.int(256), module: 7, command: 2, compressed: !random.int(2), body: random.bytes(random.int(20)) });
const table = (random: Random): Uint8Array => new TextEncoder().encode(some(random, text).join("|").repeat(1 + random.int(20)));
const block = (level: 1 | 3): Subject => ({ read: QuickLZ.decompress, make: (random) => compress(table(random), level) });

const subjects: Record<string, Subject> = {
  frames: { read: readFrames, make: (random) => Buffer.concat(some(random, frame)) },
  bodies: {
    read: (bytes) => BufferUtils.decode(classInfo(Whole), bytes),
    make: (random) => BufferUtils.encode(classInfo(Whole), whole(random)),
  },
  "blocks of level 1": block(1),
  "blocks of level 3": block(3),
  "object streams": { read: (bytes) => StreamMgr.Ins.getVo(bytes), make: (random) => StreamMgr.Ins.getBytes(whole(random)) },
};

/** Parsers must read or refuse random and damaged bytes in time, without reading beyond them. */
export default function soak(random: Random, rounds: number, isOver = (): boolean => false): void {
  LogMgr.sink = () => {};
  const all = Object.entries(subjects).map(([name, { read, make }]) => {
    const good = Array.from({ length: 100 }, () => make(random));
    for (const bytes of good) read(bytes);
    return { name, read, good };
  });
  for (let round = 0; round < rounds && !isOver(); round++) {
    for (const { name, read, good } of all) {
      for (const bytes of [random.bytes(random.int(60)), random.damaged(random.pick(good))]) check(name, read, bytes);
    }
  }
}

function check(name: string, read: Subject["read"], bytes: Uint8Array): void {
  const start = performance.now();
  const [a, b] = [0, 0xff].map((around) => {
    const buffer = new Uint8Array(bytes.length + 32).fill(around);
    buffer.set(bytes, 16);
    try {
      return read(buffer.subarray(16, 16 + bytes.length));
    } catch {
      return "refused";
    }
  });
  const fault = isDeepStrictEqual(a, b) ? performance.now() - start > 1000 && "took over a second" : "read outside its bytes";
  if (fault) throw new Error(`${name}: ${fault}: ${Buffer.from(bytes).toString("hex")}`);
}
