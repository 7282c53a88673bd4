import { expect, test } from "vitest";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { configOf, type Row } from "@/rules/activity";
import { runs } from "../../data/activity/runs";
import "../../server";
import { activityOf } from "../../server/activity/activities";
import { countDeed } from "../../server/deeds";
import activityFamily from "../../server/families/activity";
import type { Session } from "../../server/Session";
import type { World } from "../../server/World";
import { openWorld } from "../support/asking";

/** Opens the servers of a region. Returns the settings and data that they send to the demo player. */
function openRegion(zone: ZoneType): { world: World; configs: Map<number, unknown>; dataOf(code: number): unknown } {
  const world = openWorld();
  world.zone = zone;
  const session = { player: world.demo, world } as Session;
  const { GetActivityList, GetCommonActivityInfo } = activityFamily!.handlers;
  const { infos } = GetActivityList!({}, session) as { infos: { code: number; config: string }[] };
  return {
    world,
    configs: new Map(infos.map(({ code, config }) => [code, JSON.parse(config) as unknown])),
    dataOf: (code) => JSON.parse((GetCommonActivityInfo!({ code }, session) as { info: string }).info),
  };
}

test.each(Object.values(ZoneType))("in %s client and server agree on what each sum of payments has earned", (zone) => {
  const { world, configs, dataOf } = openRegion(zone);
  const doer = { player: world.demo, world };
  const dataNow = (): string[] => runs.map((run) => JSON.stringify(activityOf(run, world.demo, world).data));
  const unpaidData = dataNow();
  countDeed(doer, When.RechargeMoney);
  const changedData = dataNow();
  const events = runs.filter((_run, i) => changedData[i] !== unpaidData[i]);
  const differences: object[] = [];
  let paid = 1;
  for (const sum of [6, 18, 30, 68, 98, 128, 198, 328, 648, 1000].flatMap((target) => [target - 1, target])) {
    countDeed(doer, When.RechargeMoney, sum - paid);
    paid = sum;
    for (const run of events) {
      const { code, rule } = run;
      const activity = activityOf(run, world.demo, world);
      const config = configOf(rule, { code, config: configs.get(code) });
      const clientRows = rule(Object.create(activity, { config: { value: config }, data: { value: dataOf(code) } })) as Row[];
      const [client, server] = [clientRows, activity.rows as Row[]].map((rows) => rows.map(({ id, status }) => `${id}: ${status}`).join());
      if (client !== server) differences.push({ code, sum, client, server });
    }
  }
  expect(differences).toEqual([]);
  const recharges = [Act.FirstRecharge, Act.OpenServerRecharge, Act.DailyRecharge, Act.CutDownTrees, Act.LanternPray];
  expect(events.map(({ code }) => code)).toEqual(expect.arrayContaining(recharges));
});

test.each([
  [ZoneType.CN, 4, 6, 1000, 1], [ZoneType.GAT, 15, 33, 5071, 10], [ZoneType.EN, 0.49, 0.99, 154.99, 0.29],
])("in %s regular prices, targets and a first payment are told in the money that players pay", (zone, price, lowest, highest, paid) => {
  const { world, configs, dataOf } = openRegion(zone);
  const offers = configs.get(Act.SmallGift) as number[][];
  const [, [[, tiers]]] = configs.get(Act.OpenServerRecharge) as [0, [[number, number[][]]]];
  expect([offers[0]![5], tiers[1]![1], tiers.at(-1)![1]]).toEqual([price, lowest, highest]);
  countDeed({ player: world.demo, world }, When.RechargeMoney, 1);
  expect(dataOf(Act.OpenServerRecharge)).toMatchObject({ amount: paid });
});
