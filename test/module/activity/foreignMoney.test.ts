import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ZONE_CONFIG, ZoneType } from "@/core/utils/ZoneConfig";
import { ActivityDataComponent } from "@/module/activity/ActivityDataComponent";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView19Component } from "@/module/activity/festival/ActView19";
import type { ActView417 } from "@/module/activity/recharge/ActView417";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { SettingModule } from "@/module/setting/SettingModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { PushPlayerVipP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { runs } from "../../../data/activity/runs";
import { activityOf, markAllClaimed } from "../../../server/activity/activities";
import { countDeed } from "../../../server/deeds";
import { vipOf } from "../../../server/profile";
import { until } from "../../support/client";
import { startGame } from "../../support/game";
import { openScreen } from "../../support/screens";

const zones = Object.values(ZoneType);
const zonesToStart = [...zones];
const game = startGame("demo", undefined, ({ agent }) => void (agent.zone = zonesToStart.shift()));

/** A row's id and its progress, as in "6/30元". */
type ShownRow = readonly [id: number, progress: string];

const shownIn = (window: string) => (): ShownRow[] =>
  UIMgr.Ins.getView(window)!.root.getComponentsInChildren(ActivityDataComponent)
    .map(({ data: { id }, ui }) => [id, ui.lb_tip_cur.string + ui.lb_tip_max.string]);

const PAGES: readonly { code: number; screen: string; window?: string; shownRows(): ShownRow[] }[] = [
  { code: Act.OpenServerRecharge, screen: "ActView52", window: "ActEntranceView", shownRows: shownIn("ActEntranceView") },
  { code: Act.FirstRecharge, screen: "ActView3", shownRows: shownIn("ActView3") },
  {
    code: Act.CutDownTrees, screen: "ActView19",
    shownRows: () => UIMgr.Ins.getView("ActView19")!.root.getComponentsInChildren(ActView19Component)
      .map(({ data: { id }, ui }) => [id, ui.lb_amount.string]),
  },
  {
    code: Act.DailyRecharge, screen: "ActView417",
    shownRows() {
      const view = UIMgr.Ins.getView<ActView417>("ActView417")!;
      return view.rows.map(({ id }, tab) => {
        view.tabBarTapFunc(tab);
        return [id, view.ui.lb_tips.string];
      });
    },
  },
];

test.each(zones)("in %s a target reads as reached exactly if its reward can be claimed, in each language", async (zone) => {
  const { demo, server: { world } } = game;
  const languages = [...new Set(ZONE_CONFIG[zone].lanList.map(({ lan }) => lan))];
  const receivedData = (): unknown[] => [
    RechargeModule.Ins.getRechargeInfo().dailyTotal, ...PAGES.map(({ code }) => JSON.stringify(ActivityModule.Ins.getData(code))),
  ];
  const pay = async (yuan: number): Promise<void> => {
    const previousData = receivedData();
    countDeed({ player: demo, world }, When.RechargeMoney, yuan);
    world.push(demo, PushPlayerVipP_PlayerInfo_S2C, { playerVipInfo: vipOf(demo, world) });
    world.markChanged(demo);
    await until(() => receivedData().every((data, i) => data !== previousData[i]));
  };
  const wrong: object[] = [];
  let paid = 0;
  for (const [i, target] of [6, 30, 98, 198].entries()) {
    for (const sum of [target - 1, target]) {
      await pay(sum - paid);
      paid = sum;
      for (const [j, { code, screen, window = screen, shownRows }] of PAGES.entries()) {
        SettingModule.Ins.language = languages[(i * PAGES.length + j) % languages.length]!;
        await openScreen(screen, until);
        await until(() => shownRows().length);
        const rows = activityOf(runs.find((run) => run.code === code)!, demo, world).rows as Row[];
        for (const [id, progress] of shownRows()) {
          const [reached, needed] = progress.match(/[\d.]+/g) ?? [];
          if (!needed) continue;
          const isReached = ![Status.GO_RECHARGE, Status.UNAVAILABLE].includes(rows.find((row) => row.id === id)!.status);
          if (Number(reached) >= Number(needed) !== isReached) wrong.push({ screen, sum, id, progress });
        }
        UIMgr.Ins.close(window, true);
      }
    }
    // The next stage and page show once all before is claimed.
    for (const code of [Act.OpenServerRecharge, Act.FirstRecharge]) markAllClaimed(code, { player: demo, world });
  }
  expect(wrong).toEqual([]);
});
