import protobuf from "protobufjs";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { bool, int64, list, message, obj, string, uint32, uint64 } from "@/extension/socket/fields";

class Skill extends message({ code: uint32, level: uint32 }) {}
class Attribute extends message({ type: uint32, value: int64 }) {}
class Hero extends message({
  uuid: uint64,
  code: uint32,
  level: uint32,
  star: uint32,
  section: uint32,
  exp: uint64,
  fightCapacity: int64,
  locked: bool,
  boundHeroUuid: uint64,
  skills: list(obj(() => Skill)),
  attributes: list(obj(() => Attribute)),
  equips: list(uint64),
  owner: string,
}) {}
class Heroes extends message({ err: int64, heroes: list(obj(() => Hero)) }) {}

const schema = protobuf.parse(`syntax = "proto3";
  message Skill { uint32 code = 1; uint32 level = 2; }
  message Attribute { uint32 type = 1; int64 value = 2; }
  message Hero {
    uint64 uuid = 1; uint32 code = 2; uint32 level = 3; uint32 star = 4; uint32 section = 5; uint64 exp = 6; int64 fightCapacity = 7;
    bool locked = 8; uint64 boundHeroUuid = 9; repeated Skill skills = 10; repeated Attribute attributes = 11;
    repeated uint64 equips = 12; string owner = 13;
  }
  message Heroes { int64 err = 1; repeated Hero heroes = 2; }`).root.lookupType("Heroes");

const heroes = Array.from({ length: 300 }, (_, i) => ({
  uuid: 2 ** 40 + i * 7919,
  code: 1000 + (i % 90),
  level: 1 + (i % 240),
  star: i % 12,
  section: i % 9,
  exp: i * 1_234_567,
  fightCapacity: 90_000_000 + i * 54_321,
  locked: i % 3 === 0,
  boundHeroUuid: 2 ** 40 + i,
  skills: Array.from({ length: 4 }, (_, k) => ({ code: 20_000 + i * 3 + k, level: 1 + ((i + k) % 15) })),
  attributes: Array.from({ length: 4 }, (_, k) => ({ type: k + 1, value: (i + 1) * 10 ** k })),
  equips: [2 ** 41 + i, 2 ** 41 + 2 * i, 2 ** 41 + 3 * i],
  owner: i % 2 ? "旺财" : "Rex the dog",
}));
const info = classInfo(Heroes);
const body = BufferUtils.encode(info, { err: 0, heroes });

export const name = "decode 300 heroes, against protobufjs";
export const maxRatio = 1;
export const ours = (): unknown => BufferUtils.decode(info, body);
export const peer = (): unknown => schema.toObject(schema.decode(body), { longs: Number });
