import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import { describe, type MessageClass, PBType, PFType } from "@/extension/socket/fields";
import { HeroModule } from "@/module/hero/HeroModule";
import "@/screens";
import { startGame } from "../support/game";
import { allMessages } from "../support/registered";

startGame("demo", () => HeroModule.Ins.heroList.length);

/** A message without any figures, with one record in each list, nested three deep. */
function bare(cls: MessageClass, depth = 0): object {
  const fields = Array.from(describe(cls) ?? [], ([, { n, ft, bt, refCls }]) => {
    if (ft === PFType.Map) return [n, new Dictionary()];
    const record = bt === PBType.object && depth < 3 ? [bare(refCls!, depth + 1)] : [];
    return [n, ft === PFType.Repeated ? List.of(record) : record[0]];
  });
  return Object.assign(new cls(), Object.fromEntries(fields));
}

test.each([
  ["says nothing", (cls: MessageClass) => new cls()],
  ["has no figures", bare],
])("a reply that %s and comes too late for who asked troubles no handler", (_what, make) => {
  const faults: unknown[][] = [];
  // What merely lacks data may say so.
  LogMgr.watchErrors((values) => values.some((value) => value instanceof Error) && faults.push(values));
  for (const { name, cls, response } of allMessages()) {
    try {
      response?.(make(cls), []);
    } catch (error) {
      faults.push([name, error]);
    }
  }
  expect(faults).toEqual([]);
});
