import { expect, test } from "vitest";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SentRequest } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { awaitBattle } from "@/module/battle/afterBattle";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { changeHero } from "../../../server/hero/heroes";
import { onScreen, until } from "../../support/client";
import { diamonds, startGame, waitAndTap } from "../../support/game";

const TYPE = BattleType.EBattleTypeExtremeBattle;
const data = (): { beaten: number; lostDt?: number } | undefined => ActivityModule.Ins.getData(Act.ExtremeBattle);
const game = startGame("demo", data);
const fight = (id: number): void =>
  void ActivityModule.Ins.doCommonOperation({ code: Act.ExtremeBattle, jsonArgs: JSON.stringify({ id }) });

test("a beaten boss pays once the battle is over and makes room for the next, up to one who is too strong", async () => {
  const before = diamonds();
  const battles: string[] = [];
  BattleMgr.Ins.addListener(TYPE, (_event, [uuid]) => void battles.push(uuid));
  ActivityModule.Ins.openViewByCode(Act.ExtremeBattle);
  await waitAndTap("btn_challenge");
  await onScreen("BattleShellView");
  BattleMgr.Ins.showBattleResulet(battles[0]!);
  await onScreen("BattleResultView");
  UIMgr.Ins.getView("BattleResultView")!.close();
  await until(() => diamonds() > before);
  expect(ActivityModule.Ins.getShowRewardList(Act.ExtremeBattle).map(({ isReceive }) => isReceive).slice(0, 2)).toEqual([true, false]);

  // A request that comes twice doesn't fight the next layer.
  fight(1);
  await until(() => game.notices.length);
  expect(data()).toEqual({ beaten: 1, lostDt: 0 });
  // Weakens the heroes: at their best they now and then beat all bosses.
  for (const { uuid } of [...game.demo.holdings.heroes]) changeHero(game.demo, uuid, { level: 30 });
  for (let id = 2; !data()!.lostDt; id++) {
    fight(id);
    await until(() => data()!.beaten === id || data()!.lostDt);
  }
  expect(data()!.beaten).toBeLessThan(10);
});

test("a page that opens while a battle is on its way is complete", async () => {
  awaitBattle(new SentRequest());
  ActivityModule.Ins.openViewByCode(Act.ExtremeBattle);
  await waitAndTap("btn_challenge");
  await onScreen("BattleShellView");
});

test("each page has battles look its own way", async () => {
  const { name, bgPath } = BattleModule.Ins.getConfig(TYPE)!;
  const looks = [[ActCodeEnum.Act11027, ["年兽来袭", "shuzhi/bat_bg/csyc_bg_gjzd"]], [Act.ExtremeBattle, [name, bgPath]]] as const;
  for (const [code, look] of looks) {
    ActivityModule.Ins.openViewByCode(code);
    await until(() => ActivityModule.Ins.isViewHasOpen(code) && BattleModule.Ins.getConfig(TYPE)!.name === look[0]);
    expect(BattleModule.Ins.getConfig(TYPE)!.bgPath).toBe(look[1]);
    UIMgr.Ins.close("ActEntranceView", true);
  }
});
