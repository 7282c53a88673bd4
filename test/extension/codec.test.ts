import protobuf from "protobufjs";
import { expect, test } from "vitest";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { at, bool, int32, int64, list, map, message, type MessageClass, obj, string, uint32, uint64 } from "@/extension/socket/fields";

/** A structure that contains itself. */
@RefClass
class Branch extends message({ id: uint32, branches: list(obj("Branch")) }) {
  declare branches?: List<Branch>;
}
class Everything extends message({
  i: int32,
  u: uint32,
  l: int64,
  ul: uint64,
  b: bool,
  s: string,
  tree: obj(() => Branch),
  numbers: list(int64),
  texts: list(string),
  names: at(12, map(uint32, string)),
  trees: map(int64, obj(() => Branch)),
  amounts: map(uint64, int64),
}) {}

const encode = (cls: MessageClass, value: object): Uint8Array => BufferUtils.encode(classInfo(cls), value).slice();
const decode = <T extends object>(cls: new () => T, bytes: ArrayLike<number>): T =>
  BufferUtils.decode(classInfo(cls as unknown as MessageClass), Uint8Array.from(bytes)) as T;
const dictionary = <V>(...entries: [number, V][]): Dictionary<number, V> => {
  const all = new Dictionary<number, V>();
  for (const [key, value] of entries) all.add(key, value);
  return all;
};

const full = (): Everything =>
  Object.assign(new Everything(), {
    i: -1,
    u: 2 ** 32 - 1,
    l: -(2 ** 53),
    ul: 2 ** 53,
    b: true,
    s: "英雄🐶",
    tree: Object.assign(new Branch(), { id: 1, branches: new List(Object.assign(new Branch(), { id: 2 })) }),
    numbers: new List(0, -1, 300, 2 ** 40),
    texts: new List("", "a"),
    names: dictionary([7, "a"], [3, "b"]),
    trees: dictionary([-5, Object.assign(new Branch(), { id: 3 })]),
    amounts: dictionary([2 ** 32 + 1, -7]),
  });

const { root } = protobuf.parse(`syntax = "proto3";
  message Branch { uint32 id = 1; repeated Branch branches = 2; }
  message Everything {
    int32 i = 1; uint32 u = 2; int64 l = 3; uint64 ul = 4; bool b = 5; string s = 6; Branch tree = 7; repeated int64 numbers = 8;
    repeated string texts = 9; map<uint32, string> names = 12; map<int64, Branch> trees = 13; map<uint64, int64> amounts = 14;
  }`);

test("a message comes back as it was, and another decoder reads the same bytes", () => {
  const bytes = encode(Everything, full());
  expect(decode(Everything, bytes)).toStrictEqual(full());
  const schema = root.lookupType("Everything");
  const theirs = schema.decode(bytes);
  expect(schema.toObject(theirs, { longs: Number })).toMatchObject({
    ...{ i: -1, u: 2 ** 32 - 1, l: -(2 ** 53), ul: 2 ** 53, b: true, s: "英雄🐶", tree: { id: 1, branches: [{ id: 2 }] } },
    ...{ numbers: [0, -1, 300, 2 ** 40], texts: ["", "a"], names: { 7: "a", 3: "b" } },
  });
  expect(decode(Everything, schema.encode(theirs).finish())).toEqual({ ...full(), names: dictionary([3, "b"], [7, "a"]) });
});

test.each<[string, object, number[]]>([
  ["int32 -1 in ten bytes", { i: -1 }, [0x08, ...Array(9).fill(0xff), 1]],
  ["a player id beyond 32 bits", { ul: 4294967297 }, [0x20, 0x81, 0x80, 0x80, 0x80, 0x10]],
  ["numbers packed, from a plain array", { numbers: [1, 2, 300] }, [0x42, 4, 1, 2, 0xac, 2]],
  ["an empty list as nothing", { numbers: new List(), texts: [] }, []],
])("writes %s", (_, value, bytes) => {
  expect([...encode(Everything, value)]).toEqual(bytes);
});

test.each<[string, number[], object]>([
  ["nothing as no fields at all", [], {}],
  ["numbers one by one and packed", [0x40, 1, 0x42, 2, 2, 3, 0x40, 4], { numbers: new List(1, 2, 3, 4) }],
  ["the last of a repeated single field", [0x10, 1, 0x10, 2], { u: 2 }],
  ["map entries without key or value, the later over the earlier", [0x62, 0, 0x62, 3, 0x12, 1, 97], { names: dictionary([0, "a"]) }],
  // Field 15 as varint, 64 bits, record and 32 bits.
  ["past an unknown group and one in it", [0x7b, 8, 5, 0x13, 0x18, 1, 0x14, 0x7c, 0x28, 1], { b: true }],
  ["past unknown fields", [0x78, 0x80, 1, 0x79, ...Array(8).fill(1), 0x10, 5, 0x7a, 2, 1, 1, 0x7d, 1, 1, 1, 1, 0x28, 1], { u: 5, b: true }],
])("reads %s", (_, bytes, fields) => {
  expect(decode(Everything, bytes)).toStrictEqual(Object.assign(new Everything(), fields));
});

test.each<[string, number[]]>([
  ["a wire type that doesn't fit", [0x0a, 1, 1]],
  ["a map entry that is no record", [0x60, 1]],
  ["a nested record longer than the one around it", [0x3a, 4, 0x12, 3, 0x08, 1, 0x10, 1]],
  ["a nested number that ends outside its record", [0x3a, 2, 0x08, 0x80, 0x01]],
  ["a text of 4 GB", [0x32, 0xff, 0xff, 0xff, 0xff, 0x0f, 97]],
  ["a number without end", [0x18, ...Array(20).fill(0xff)]],
])("refuses %s", (_, bytes) => {
  expect(() => decode(Everything, bytes)).toThrow();
});

test("a body cut inside a field throws", () => {
  for (const [name, value] of Object.entries(full())) {
    const bytes = encode(Everything, { [name]: value });
    // A list or map may end after a whole element.
    const whole = name === "texts" ? [2] : name === "names" ? [7] : [];
    for (let size = 1; size < bytes.length; size++) {
      if (!whole.includes(size)) expect(() => decode(Everything, bytes.subarray(0, size)), `${name} ${size}`).toThrow();
    }
  }
});

test("a structure that contains itself is typed", () => {
  const inner: Branch | null | undefined = decode(Branch, [0x12, 2, 0x08, 9]).branches?.get(0);
  expect(inner).toBeInstanceOf(Branch);
  expect(inner?.id).toBe(9);
});
