import { expect, test } from "vitest";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";

test("no secret reaches the log, however deep it lies", () => {
  const lines: unknown[][] = [];
  LogMgr.sink = (_level, values) => void lines.push(values);
  const record = { name: "旺财", bindPhoneNum: "13800000000", phone: 0, own: {} };
  record.own = record;
  let deep: object = { sessionkey: "k", teams: new List({ password: "p" }), access_token: "t", list: [{ sign: "s", signal: 1 }] };
  for (let i = 0; i < 20; i++) deep = { deep };
  LogMgr.log("login", record, deep);
  const text = JSON.stringify(lines[0]!.slice(2));
  expect(lines[0]![1]).toMatchObject({ name: "旺财", bindPhoneNum: "***", phone: 0 });
  expect(text.match(/"\*\*\*"/g)).toHaveLength(4);
  expect(text).toContain('"signal":1');
  expect(record.bindPhoneNum).toBe("13800000000");
});
