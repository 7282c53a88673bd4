import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BagModule } from "@/module/bag/BagModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import type { Magical } from "../../server/holdings/magical";
import { until } from "../support/client";
import { startGame } from "../support/game";

const [BALL, SCROLL, SEAL, GUARDING] = [80000002, 80000101, 34100011, 211];

const game = startGame("demo", () => MagicalModule.Ins.uuid2MagicalMap.length);

const all = () => [...MagicalModule.Ins.uuid2MagicalMap.getValues(false)];
const free = (wanted: number) => all().filter(({ code, heroUuid }) => code === wanted && !heroUuid);
const entriesOf = (uuid?: string) => [...MagicalModule.Ins.getMagical(uuid)!.entry!].map(([, entry]) => entry);

/** What both sides say that the player holds. */
function expectSame(): void {
  const brief = ({ uuid = "", code, num, heroUuid = "", level = 0, exp = 0, starLevel = 0 }: Partial<Magical>) =>
    [uuid, code, num, heroUuid, level, exp, starLevel].join();
  const held = (game.demo.holdings.magicals ?? []) as Magical[];
  expect(all().map((one) => brief(one as Magical)).sort()).toEqual(held.map(brief).sort());
}

const answered = (ask: { ended(callback: (outcome: unknown) => void): unknown }): Promise<unknown> =>
  new Promise((resolve) => void ask.ended(resolve));

test("a treasure is worn, fed, raised, engraved and reset, and what it took comes back", async () => {
  const { Ins } = MagicalModule;
  const [treasure, ...copies] = free(BALL);
  const { uuid } = treasure!;
  const [other, hero] = HeroModule.Ins.uuidListOnPos.filter((one) => one && !Ins.getHeroMagical(one));
  const power = (): number => HeroModule.Ins.getHero(hero)!.fightCap!;
  const before = power();
  await answered(MagicalProxy.Ins.PutOnMagicalRequest({ uuid, heroUuid: other }));
  await answered(MagicalProxy.Ins.PutOnMagicalRequest({ uuid, heroUuid: hero }));
  expect([Ins.getHeroMagical(hero)?.uuid, Ins.getHeroMagicalList(other!).length]).toEqual([uuid, 0]);
  await until(() => power() > before);

  const [scrolls] = free(SCROLL);
  const { num } = scrolls!;
  await answered(MagicalProxy.Ins.UpGradeMagicalRequest({ uuid, uuidInfo: [{ uuid: scrolls!.uuid, num: 5 }] }));
  expect(Ins.getMagical(uuid)).toMatchObject({ level: 3, exp: 110 });
  await answered(MagicalProxy.Ins.UpStarMagicalRequest({ uuid, pos: 2, uuidInfo: [{ uuid: copies[0]!.uuid, num: 1 }] }));
  expect(entriesOf(uuid).map(({ level = 0 }) => level)).toEqual([0, 1, 0, 0]);
  const place = entriesOf(uuid).findIndex(({ id }) => id !== GUARDING);
  await answered(MagicalProxy.Ins.EngraveMagicalRequest({ uuid, itemCode: SEAL, pos: place + 1 }));
  expect(entriesOf(uuid)[place]).toMatchObject({ id: GUARDING, isShow: true });
  expect(BagModule.Ins.getItemNumByID(SEAL)).toBe(1);
  expectSame();

  await answered(MagicalProxy.Ins.RollbackMagicalRequest({ uuid }));
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  expect(free(SCROLL)[0]!.num).toBe(num);
  expect(free(BALL).some((one) => one.uuid === copies[0]!.uuid)).toBe(true);
  expectSame();
});
