import { expect, test } from "vitest";
import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { ErrorCodeLO } from "@/config/preload";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { DAY } from "@/rules/serverZone";
import { ErrorCode, Refusal } from "../../server/errors";
import { heroRecords } from "../../server/hero/heroes";
import { checkTitles } from "../../server/hero/wardrobe";
import { newPlayer } from "../../server/Player";
import { settle } from "../../server/settle";
import { rows } from "../../server/tables";

const { EEntityTypeMoney: Money, EEntityTypeExp: Exp, EEntityTypeItem: Item, EEntityTypeSummonerTitle: Title } = Entity;
const [DIAMOND, GOLD, GIFTED] = [1, 2, 23];
const [BONE, CHAMPION] = [30000001, 8];

const rich = (...reward: Triple[]) => {
  const player = newPlayer(1, 1, 0);
  settle(player, [], reward);
  return player;
};

test("a cost and a reward change the holdings, and the records tell the client by how much", () => {
  const player = rich([Money, DIAMOND, 30], [Money, GIFTED, 100], [Item, BONE, 5]);
  const { clientCost, clientReward } = settle(player, [[Money, DIAMOND, 50], [Item, BONE, 5]], [[Money, GOLD, 7], [Exp, 1, 60]]);
  expect(player.holdings).toMatchObject({ money: { [DIAMOND]: 0, [GIFTED]: 80, [GOLD]: 7 }, items: { [BONE]: 0 }, level: 2, exp: 10 });
  // What is short of one currency comes from the one that stands in for it.
  expect(clientCost).toEqual({
    money: [{ type: Money, code: DIAMOND, num: 30 }, { type: Money, code: GIFTED, num: 20 }],
    items: [{ type: Item, code: BONE, num: 5 }],
  });
  expect(clientReward).toEqual({ money: [{ type: Money, code: GOLD, num: 7 }], exp: [{ type: Exp, code: 1, num: 60 }] });
});

test.each<[string, Triple[], Triple[], number]>([
  ["too little money", [[Money, GOLD, 10], [Money, DIAMOND, 6]], [], ErrorCode.LackMoney],
  ["an item named twice that is there once", [[Item, BONE, 3], [Item, BONE, 3]], [], ErrorCode.LackItem],
  ["a reward that doesn't exist", [[Money, GOLD, 10]], [[Item, 7, 1]], ErrorCode.Missing],
  ["an amount below one", [[Item, BONE, -1]], [], ErrorCode.BadRequest],
])("%s refuses the whole exchange", (_, cost, reward, code) => {
  const player = rich([Money, GOLD, 10], [Money, DIAMOND, 5], [Item, BONE, 5]);
  const before = structuredClone(player);
  expect(() => settle(player, cost, reward)).toThrow(new Refusal(code));
  expect(player).toEqual(before);
});

test("the player can read why something was refused", () => {
  const untold = Object.entries(ErrorCode).filter(([, code]) => !rows(ErrorCodeLO).get(code)?.showServerMsg);
  // The next battle or the cast under way is shown instead; the last has a dialog of its own.
  expect(untold.map(([name]) => name)).toEqual(["Outdated", "StillFishing", "LoggedInElsewhere"]);
});

test("of many new heroes the finest find the free places of the team, in whatever order they came", () => {
  const dogs = rows(HeroLO).all.filter(({ initStar, isShow }) => initStar === 1 && isShow).sort((a, b) => a.color - b.color);
  const { heroes } = rich(...dogs.map(({ code }): Triple => [Entity.EEntityTypeHero, code, 1])).holdings;
  const colors = (isIn: boolean): number[] => heroes.filter(({ pos }) => !!pos === isIn).map(({ code }) => rows(HeroLO).get(code)!.color);
  expect(colors(true)).toHaveLength(5);
  expect(Math.min(...colors(true))).toBeGreaterThanOrEqual(Math.max(...colors(false)));
});

test("a title that is won again lasts as long as the first time", () => {
  const player = newPlayer(1, 1, 0);
  const times = [1, 3].map((day) => {
    settle(player, [], [[Title, CHAMPION, 1]]);
    checkTitles(player, day * DAY);
    return player.holdings.titles![0]!.expiredDt! - day * DAY;
  });
  expect(times).toEqual([30 * DAY, 30 * DAY]);
});

test("whatever a player wins, the remembered records of their heroes are up to date", () => {
  const player = rich([Entity.EEntityTypeHero, 41000001, 1]);
  const won: Triple[] = [[Title, CHAMPION, 1], [Money, GOLD, 7], [Entity.EEntityTypeHero, 41000002, 1]];
  const gains = won.map((reward) => {
    const before = heroRecords(player)[0]!.fightCap!;
    settle(player, [], [reward]);
    expect(heroRecords(player)).toEqual(heroRecords(structuredClone(player)));
    return heroRecords(player)[0]!.fightCap! - before;
  });
  expect(gains).toEqual([expect.any(Number), 0, 0]);
  expect(gains[0]).toBeGreaterThan(0);
});
