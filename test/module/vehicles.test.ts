import { expect, test } from "vitest";
import { Outcome } from "@/extension/socket/Asked";
import { BagModule } from "@/module/bag/BagModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { HorseModule } from "@/module/horse/HorseModule";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel } from "@/rules/vehicles";
import { until } from "../support/client";
import { startGame } from "../support/game";

const [RACER, CLOUD, ROCKET] = [190010001, 190020001, 190030001];
const [OIL, CLOUD_PARTS] = [35000001, 35000102];

startGame("demo", () => HeroModule.Ins.heroList.length && HorseModule.Ins.horseList.length);

const power = (heroUuid: string): number => HeroModule.Ins.getHero(heroUuid)?.fightCap ?? 0;

test("a vehicle makes its rider stronger; levels make everybody stronger, and are paid for", async () => {
  const { Ins } = HorseModule;
  const [rider, walker] = HeroModule.Ins.uuidListOnPos as [string, string];
  let before = [power(rider), power(walker)];
  VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid: rider, code: RACER });
  await until(() => power(rider) > before[0]!);
  expect([Ins.getHeroPosHorse(rider)?.code, power(walker)]).toEqual([RACER, before[1]]);

  before = [power(rider), power(walker)];
  const [step, oil, price] = [Ins.horseMainLevel, BagModule.Ins.getItemNumByID(OIL), Ins.upLevelCosts(RACER)[0]![2]];
  VehicleProxy.Ins.vehicleUpGradeRequest({ lv: 3 });
  await until(() => power(rider) > before[0]! && power(walker) > before[1]!);
  expect([Ins.horseMainLevel, BagModule.Ins.getItemNumByID(OIL)]).toEqual([step + 3, oil - 3 * price]);

  const asked = VehicleProxy.Ins.vehicleUpGradeRequest({ lv: 200 });
  await until(() => asked.outcome !== undefined);
  expect([asked.outcome, Ins.horseMainLevel]).toEqual([Outcome.Refused, step + 3]);
});

test("a hero who gets on gets off the other one, and takes it from its rider", async () => {
  const { Ins } = HorseModule;
  const [one, two] = HeroModule.Ins.uuidListOnPos as [string, string];
  const riders = (): (string | undefined)[] => [RACER, ROCKET].map((code) => Ins.getHorseByCode(code)?.heroUuid);
  for (const [heroUuid, code] of [[one, RACER], [two, ROCKET], [one, ROCKET]] as const) {
    VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid, code });
    await until(() => Ins.getHeroPosHorse(heroUuid)?.code === code);
  }
  expect(riders()).toEqual(["", one]);
});

test("parts build a vehicle once; what is left raises its star", async () => {
  const { Ins } = HorseModule;
  BagProxy.Ins.CompoundRequest({ code: CLOUD_PARTS, num: 1 }, [{ blockShowReward: true }]);
  await until(() => Ins.getHorseByCode(CLOUD));
  const held = BagModule.Ins.getItemNumByID(CLOUD_PARTS);
  VehicleProxy.Ins.vehicleUpStarLvRequest({ code: CLOUD });
  await until(() => Ins.getHorseByCode(CLOUD)?.starLv === 1);
  expect(BagModule.Ins.getItemNumByID(CLOUD_PARTS)).toBe(held - 10);
});

test("the steps of each level add up to the shown one, up to the last", () => {
  const shown = (steps: number): number => vehicleLevel(steps, ownRows).level;
  expect([1, 4, 5, 14, 15, 195, 999].map(shown)).toEqual([0, 0, 1, 1, 2, 20, 20]);
});
