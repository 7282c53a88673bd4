import { expect, test } from "vitest";
import { GuildRandomNameLO } from "@/config/guild";
import { NameLO } from "@/config/player";
import { randomGuildName } from "@/module/guild/guildNames";
import { randomName } from "@/module/player/ChangeRoleNamePanel";
import { fillTable } from "../support/tables";

test.each([
  [NameLO, randomName],
  [GuildRandomNameLO, randomGuildName],
])("random names are whole where a table has more of one kind of word", (table, name) => {
  fillTable(table, [{ id: 1, adjective: "", noun: "旺财" }, { id: 2, adjective: "勇敢的", noun: "" }, { id: 3, adjective: "", noun: "旺财" }]);
  expect(new Set(Array.from({ length: 20 }, name))).toEqual(new Set(["勇敢的旺财"]));
});

test("no random name is longer than a name may be, however long the words are", () => {
  fillTable(NameLO, [{ id: 1, adjective: "Aventurero", noun: "Salchicha" }, { id: 2, adjective: "Feliz", noun: "Chihuahua" }]);
  expect(new Set(Array.from({ length: 20 }, () => randomName(14)))).toEqual(new Set(["FelizSalchicha", "FelizChihuahua"]));
  // A field that stays empty would be worse than words to shorten.
  expect(randomName(7)).toMatch(/^[A-Z]\w+[A-Z]\w+$/);
});
