import { build, type Rolldown } from "vite";
import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import * as pets from "./pets";

const { kennel, load, Pet, save } = pets;
const reread = (value: unknown): unknown => load(save(value));
const dictionary = new Dictionary<string | number, unknown>();
dictionary.add(7, { x: 1 });
dictionary.add("七", null);

test.each<[string, unknown]>([
  ["text", "英雄🐶\uFEFF"],
  ["empty text", ""],
  ["integer", -5],
  ["beyond 32 bits", 2 ** 53 - 1],
  ["fraction", 0.1 + 0.2],
  ["boolean", false],
  ["none", null],
  ["plain record", { 名: "犬", n: 0, on: false, inner: { list: new List(1, 2) }, empty: {} }],
  ["array", [1, null, "a", [true]]],
  ["dictionary", dictionary],
  ["registered record", kennel()],
  ["list of several kinds", new List<unknown>(1, "a", 2.5, null, { b: 1 }, new List())],
  ["empty list", new List()],
])("%s comes back as it was", (_, value) => {
  expect(reread(value)).toStrictEqual(value);
});

test("a list that holds only nones comes back empty", () => {
  expect(reread(new List(null, null))).toEqual(new List());
});

test("a record keeps its own value for a field that the stream lacks, and drops what has no parser", () => {
  const old = Object.assign(new Pet(), { level: undefined, friends: () => 1, name: "b" });
  expect(reread(old)).toStrictEqual(Object.assign(new Pet(), { name: "b" }));
  class Unknown {}
  expect(() => save(new List(new Unknown()))).toThrow("解析器错误 valueTypeUnknown");
  expect(() => save(new Unknown())).toThrow("解析器错误 valueTypeUnknown");
});

test("records and lists of a class that is gone are skipped, the rest is read", () => {
  const logged: unknown[] = [];
  LogMgr.sink = (_, values) => logged.push(values.at(-1));
  const bytes = save({ one: new Pet(), many: new List(new Pet()), after: "后" });
  const text = Buffer.from(bytes).toString("latin1").replaceAll("Pet", "Cat");
  expect(load(Buffer.from(text, "latin1"))).toEqual({ one: null, many: null, after: "后" });
  expect(logged).toEqual(["解析数据时找不到对应的类:[Cat]，舍弃数据"]);
});

test("a stream that ends early gives nothing", () => {
  LogMgr.sink = () => {};
  const bytes = save(kennel());
  expect([...bytes.keys()].filter((size) => load(bytes.subarray(0, size)) !== null)).toEqual([]);
});

test("the minified build reads what the plain one wrote, and the other way round", async () => {
  const [result] = (await build({
    configFile: "vite.config.ts",
    logLevel: "error",
    build: { write: false, minify: true, lib: { entry: "test/extension/pets.ts", formats: ["iife"], name: "pets" } },
  })) as Rolldown.RolldownOutput[];
  const minified = new Function(`${result!.output[0].code}; return pets;`)() as typeof pets;
  expect(minified.load(save(kennel()))).toStrictEqual(minified.kennel());
  expect(load(minified.save(minified.kennel()))).toStrictEqual(kennel());
});
