import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { int32, list, map, message, type MessageClass, obj, string } from "@/extension/socket/fields";
import { fromText, toText } from "../../server/messageText";

class Hero extends message({ name: string, attr: map(int32, int32) }) {}
class Team extends message({ power: int32, heroes: list(obj(() => Hero)) }) {}
/** The same of a later version. */
class LaterHero extends message({ level: int32, attr: map(int32, int32), name: string }) {}
class LaterTeam extends message({ heroes: list(obj(() => LaterHero)), power: int32 }) {}
class OtherTeam extends message({ power: list(string) }) {}

const team = { power: 7, heroes: [{ name: "汪", attr: Dictionary.of([[5, 1], [2, 3]]) }] };

test("a saved message is read by the names of its fields, from bytes as they were once saved, or not at all", () => {
  const bytes = BufferUtils.encode(classInfo(Team as MessageClass), team);
  const read = fromText(LaterTeam, toText(Team, team))!;
  expect([read.power, ...read.heroes!]).toEqual([7, Object.assign(new LaterHero(), team.heroes[0])]);
  expect(fromText(Team, Buffer.from(bytes).toString("base64"))).toEqual(fromText(Team, toText(Team, team)));
  expect([fromText(OtherTeam, toText(Team, team)), fromText(Team, "//8=")]).toEqual([undefined, undefined]);
});
