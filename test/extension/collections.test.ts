import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { Json } from "@/extension/basecore/Json";
import { List, SortType } from "@/extension/basecore/List";
import { type IPoolInstance, PoolMgr } from "@/extension/pool/PoolMgr";

const five = () => new List(1, 2, 3, 4, 5);

test("a list outside its bounds gives none and changes nothing", () => {
  const list = five();
  expect([list.get(-1), list.get(5), list.removeAt(-1), list.removeAt(5)]).toEqual([null, null, null, null]);
  list.set(5, 6);
  list.remove(9);
  expect(list).toEqual(five());
  const one = new List(7);
  expect([one.length, one.pop(), one.pop(), one.shift(), one.length]).toEqual([1, 7, null, null, 0]);
  expect(one.getValues()).toBe(one);
  expect([list.getValues(2), list.getValues(3, 5), list.getValues(3, 99)]).toEqual([new List(3, 4, 5), new List(4, 5), new List(4, 5)]);
});

test("lists are sorted in place by a field, or by their values as numbers", () => {
  const list = new List<{ power?: number }>({ power: 5 }, {}, { power: 12 }, { power: 3 });
  expect([...list.SortBy(SortType.Lower, "power")]).toEqual([{ power: 12 }, { power: 5 }, { power: 3 }, {}]);
  expect(list.SortBy(SortType.Upper, "power").get(0)).toEqual({});
  expect([...new List(10, 9, 1).sort()]).toEqual([1, 9, 10]);
});

test("a read-only list refuses every change for good, its clone none", () => {
  const list = five().setReadonly(true).setReadonly(false);
  list.add(6).push(7).addRange(five()).sort((a, b) => b - a);
  list.insert(0, 0);
  list.set(0, 9);
  list.remove(1);
  list.removeRange(0, 2);
  list.clear();
  expect([list.pop(), list.shift(), list.removeAt(0)]).toEqual([null, null, null]);
  expect([...list]).toEqual([1, 2, 3, 4, 5]);
  expect([...list.clone().add(6)]).toHaveLength(6);
});

test("a dictionary keeps the order of its keys over replacing and removing", () => {
  const dictionary = new Dictionary<string | number, string>();
  expect([dictionary.contains("constructor"), dictionary.getAnyValidkey()]).toEqual([false, null]);
  for (const key of [1, 2, 3, "1"]) dictionary.add(key, `${key}!`);
  dictionary.setValue(1, "new");
  expect([...dictionary]).toEqual([[1, "new"], [2, "2!"], [3, "3!"]]);
  expect([dictionary.remove(2), dictionary.remove(2), dictionary.removeAt(5)]).toEqual(["2!", null, null]);
  expect([dictionary.getIndex(3), dictionary.getKeyByIndex(1), dictionary.getKeyByIndex(2)]).toEqual([1, 3, undefined]);
  dictionary.add(2, "back");
  expect([...dictionary.getKeys()]).toEqual([1, 3, 2]);

  const locked = dictionary.clone().setReadonly(true);
  locked.add(4, "");
  locked.remove(1);
  locked.clear();
  expect(locked.length).toBe(3);

  const seen: unknown[] = [];
  dictionary.foreach((key) => seen.push(key, dictionary.remove(key)));
  expect([seen, dictionary.length]).toEqual([[1, "new", 3, "3!", 2, "back"], 0]);
});

test("JSON without a text is none, a malformed one an error", () => {
  expect([Json.parse(""), Json.parse(null), Json.stringify(null), Json.parse("[1]")]).toEqual([null, null, null, [1]]);
  expect(() => Json.parse("{")).toThrow();
});

test("an object given back twice is lent once", () => {
  class Ball implements IPoolInstance {
    steps: string[] = [];
    impl = () => void this.steps.push("out");
    recover = () => void this.steps.push("in");
  }
  const pool = PoolMgr.Ins;
  const ball = pool.impl(Ball);
  pool.recover(ball);
  pool.recover(ball);
  expect([pool.impl(Ball) === ball, pool.impl(Ball) === ball]).toEqual([true, false]);
  expect(ball.steps).toEqual(["out", "in", "out"]);
});
