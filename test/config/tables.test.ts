import { describe, expect, test, vi } from "vitest";
import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import { TableParser } from "@/config/parser/TableParser";
import {
  type AnyTable,
  costs,
  int,
  intLists,
  ints,
  json,
  jsonText,
  lang,
  listTable,
  long,
  number,
  ranges,
  rewards,
  shown,
  table,
  text,
  triples,
  vector2,
} from "@/config/table";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { LogMgr } from "@/extension/log/LogMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { packBundle } from "../../tools/tables/bundle";

class KindsLO extends table({
  id: int, long, number, text, lang, json, rewards, costs, point: vector2, ints, lists: intLists,
}) {}
class StepLO extends listTable({ level: int, desc: text }) {}
class EmptyLO extends table({ id: int }) {}

class Parser extends TableParser {
  static ready = vi.fn();
  protected readonly tables: AnyTable[] = [KindsLO, EmptyLO, StepLO];
  protected done(header: object): void {
    Parser.ready(header);
  }
}

const source = (name: string, rows: object[]) => ({
  file: name, table: name, columns: [], rows: rows.map((cells, i) => ({ file: name, line: i + 2, cells: cells as Record<string, string> })),
});

function bundle(steps = 10): BinaryReader {
  const kinds = [
    {
      id: "7", long: "9007199254740991", number: "-0.25", text: "字", lang: "名", json: '{"a":[1]}', rewards: "[[3,1001,5000000000]]",
      costs: "[[1,2,3]]", point: "[1.5,-2]", ints: "[4,-5]", lists: "[[1,2],[]]",
    },
    { id: "8" },
  ];
  const files = [
    source("KindsLO", kinds),
    source(
      "StepLO",
      Array.from({ length: steps }, (_, i) => ({ level: String(i), desc: `第${i}级` })),
    ),
  ];
  return new BinaryReader(packBundle([KindsLO, EmptyLO, StepLO], files, { branch: "trunk", version: 12 }).slice());
}

/** Place of a text's length in the last table: ten rows of 15 bytes end the file, each with 4 bytes of level before the text. */
const stepText = (bytes: Uint8Array): number => bytes.length - 9 * 15 + 4;

/** Runs a parse to its end and gives the events that the parser raised. */
function parse(reader: BinaryReader, budget?: number): number[] {
  const parser = new Parser();
  const events: number[] = [];
  for (const event of [0, 1, 2, 3]) parser.addListener(event, () => events.push(event));
  parser.parse(reader, budget);
  for (let i = 0; i < 100; i++) UpdateMgr.Ins.onUpdate(0.016);
  return events;
}

const cells = () => [KindsLO, EmptyLO, StepLO].map((one: AnyTable) => [...one.store].flat());

describe("tables", () => {
  test("every kind of column comes back as it was written; an empty cell is empty text, 0 or none", () => {
    parse(bundle());
    const row = KindsLO.get(7)!;
    expect(row.rewards.entites.get(0)!.entity).toMatchObject({ type: 3, code: 1001, num: 5e9 });
    expect(row.costs.entites.get(0)!.entity).toMatchObject({ type: 1, code: 2, num: 3 });
    expect([row.long, row.number, row.text, row.lang, row.json, row.point.x, row.point.y]).toEqual([
      2 ** 53 - 1,
      -0.25,
      "字",
      "名",
      { a: [1] },
      1.5,
      -2,
    ]);
    expect([row.ints!.getArray(), row.lists!.get(0)!.getArray(), row.lists!.get(1)]).toEqual([[4, -5], [1, 2], null]);
    const bare = KindsLO.get(8)!;
    expect([bare.long, bare.number, bare.text, bare.lang, bare.json, bare.rewards.length, bare.ints, bare.lists]).toEqual([
      0, 0, "", "", null, 0, null, null,
    ]);
    expect(KindsLO.get(9)).toBeNull();
  });

  test("parsing in slices and on first use give equal, read-only rows", () => {
    expect(parse(bundle(), 1).filter((event) => event === ConifgParserEventType.Progress).length).toBeGreaterThan(8);
    const sliced = cells();
    new Parser().writeBinaryDataWhenRead(bundle());
    expect(cells()).toEqual(sliced);
    expect(StepLO.get(0)!.desc).toBe("第0级");
    StepLO.store.add(StepLO.get(0)!);
    KindsLO.store.add(1, KindsLO.get(7)!);
    expect([StepLO.store.length, KindsLO.store.length]).toEqual([10, 2]);
  });

  test("a table handed out whole is parsed on its first use, and no other with it", () => {
    const steps = vi.spyOn(StepLO, "parseGroup");
    const reader = bundle();
    new Parser().writeBinaryDataWhenRead(reader);
    expect(reader.isReadEnd).toBe(true);
    expect(KindsLO.get(7)?.text).toBe("字");
    expect(steps).not.toHaveBeenCalled();
    expect(StepLO.store.length).toBe(10);
    steps.mockRestore();
  });

  test.each([
    ["rows remaining 0", 50, 0, 0],
    ["a budget below one row", 1, 10, 1],
    ["a budget of some rows", 9, 10, 3],
  ])("%s", (_, budget, remaining, count) => {
    const out = { doRow: 0, doCount: 0 };
    const reader = new BinaryReader(new Uint8Array(80));
    StepLO.parse(reader, budget, remaining, out);
    expect(out).toEqual({ doRow: count * StepLO.rowCost, doCount: count });
    expect(StepLO.rowCost).toBe(4);
  });

  test.each([
    [1, { int, long }],
    [3, { number, text, shown, jsonText, triples }],
    [6, { lang, json, rewards, costs, vector2, ranges, ints, intLists }],
  ])("each of these columns costs %i, as the budget of a frame was planned with", (cost, columns) => {
    for (const [name, column] of Object.entries(columns)) expect(table({ column }).rowCost, name).toBe(cost);
  });

  test("a damaged table stops the parse: it reports the fault and never completes", () => {
    LogMgr.sink = () => {};
    const good = bundle().buffer;
    for (const [damage, event] of [
      [() => good.slice(0, -1), ConifgParserEventType.ReadTabelError],
      [() => good.with(stepText(good), 99), ConifgParserEventType.ReadTabelError],
      [() => good.with(good.indexOf("KindsLO".charCodeAt(0)), 1), ConifgParserEventType.TsNotMatch],
    ] as const) {
      const reader = new BinaryReader(damage());
      expect(parse(reader)).toEqual([event]);
    }
    expect(parse(bundle())).toContain(ConifgParserEventType.Complete);
    expect(StepLO.store.length).toBe(10);
  });

  test("a damaged table that was left for later throws on use and is never half there", () => {
    const reader = new BinaryReader();
    const bytes = bundle().buffer.slice();
    bytes[stepText(bytes)] = 99;
    reader.init(bytes);
    new Parser().writeBinaryDataWhenRead(reader);
    for (let i = 0; i < 2; i++) expect(() => StepLO.get(0)).toThrow("StepLO");
    expect(KindsLO.get(7)?.text).toBe("字");
  });
});
