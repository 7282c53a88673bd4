import { afterEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import { openScreen } from "@/module/common/openScreen";
import { HeroModule } from "@/module/hero/HeroModule";
import type { HeroQuickTrainView } from "@/module/hero/HeroQuickTrainView";
import { HeroVoidBindPanel, HeroVoidBindPanelItem } from "@/module/hero/heroVoid/HeroVoidBindPanel";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BindVoidHeroR_Hero_S2C, UnbindVoidHeroR_Hero_S2C } from "@/proxy/proto/HeroProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { type GameServer, startServer } from "../../server";
import { changeHeroes } from "../../server/hero/heroes";
import { formations, lineUp, modeTeams } from "../../server/hero/lineUps";
import { onScreen, startClient, until } from "../support/client";
import { expectSameHoldings, holdAnswers, outcome, settled, trigger, triggerOn, waitAndTap, waitAndTrigger } from "../support/game";
import { enterGame } from "../support/screens";

const [VOID, GENERAL, HUSKY] = [1011, 1009, 1002];

let server: GameServer;
afterEach(() => server.close());

test("a void hero takes its partner's stars, as the preview says, leaves the teams of both, and is itself again afterwards", async () => {
  server = await startServer();
  const { demo } = server.world;
  startClient(server, "demo");
  await enterGame(until);
  await until(() => HeroModule.Ins.heroList.length);
  const hero = (subType: number) => HeroModule.Ins.getHeroBySubType(subType)!;
  const [voidUuid, partner, other] = [VOID, GENERAL, HUSKY].map((subType) => hero(subType).uuid!) as [string, string, string];
  const place = (heroUuid: string, pos: number) => ({ heroUuid, pos, originalHeroUuid: heroUuid });
  formations(demo).teams = { 2: { places: [place(voidUuid, 1), place(partner, 2)] }, 3: { places: [place(voidUuid, 1), place(other, 2)] } };
  modeTeams(demo).teams = { [Feature.EndlessTower]: { 1: voidUuid, 4: partner } };
  changeHeroes(demo, { [voidUuid]: { pos: 0 }, [partner]: { pos: 0 } });

  BattleFormationModule.Ins.askData();
  await until(() => BattleFormationModule.Ins.getTeamHero(3, voidUuid));
  UIMgr.Ins.open("BattleFormationTeamHeroTrainView", UILayerType.View, { teamId: 3, heroUuid: voidUuid });
  await waitAndTap("btn_void");
  await onScreen("HeroVoidBindPanel");
  const cells = () => UIMgr.Ins.getView(HeroVoidBindPanel)!.root.getComponentsInChildren(HeroVoidBindPanelItem);
  const cell = () => cells().find(({ data }) => data.hero.uuid === partner);
  await until(cell);
  trigger(cell());
  triggerOn("HeroVoidBindPanel", "btn_main");
  await waitAndTrigger("HeroVoidBindPreviewPanel", "btn_ok");
  await onScreen("HeroVoidBindSuccessPanel");
  expect(hero(VOID)).toMatchObject({ code: 41001040, starLevel: 40, transformLevel: 30, boundHeroUuid: partner });
  const potentialOf = (boundHeroUuid: string | undefined) => HeroModule.Ins.getPotentialHero({ ...hero(VOID), boundHeroUuid })?.uuid;
  expect([partner, other, undefined].map(potentialOf)).toEqual([partner, undefined, undefined]);
  const teams = Object.values(formations(demo).teams).map(({ places }) => places.map(({ heroUuid }) => heroUuid));
  expect(teams).toEqual([[partner], [voidUuid, other]]);
  expect(lineUp(demo, Feature.EndlessTower).map(({ uuid }) => uuid)).toEqual([partner]);

  UIMgr.Ins.close("HeroVoidBindSuccessPanel", true);
  const askToUnbind = async (): Promise<void> => {
    triggerOn("HeroVoidBindPanel", "btn_main");
    await waitAndTrigger("HeroVoidUnbindPanel", "btn_ok");
    await onScreen("CommonTipsDialog");
  };
  await askToUnbind();
  const deliver = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  await askToUnbind();
  deliver();
  await until(() => hero(VOID).code === 41001000);
  await until(() => ["HeroVoidUnbindPanel", "CommonTipsDialog"].every((view) => !UIMgr.Ins.isOpen(view)));
  expect(HeroModule.Ins.voidBindMap).toEqual({});
  await expectSameHoldings(demo);

  const oldInfo = { code: 41001200, uuid: "another" };
  UIMgr.Ins.open("HeroVoidBindPreviewPanel", UILayerType.View, { oldInfo, newInfo: oldInfo, bindUuid: "" });
  UIMgr.Ins.open("HeroVoidUnbindPanel", UILayerType.View, { oldInfo });
  await onScreen("HeroVoidUnbindPanel");
  await outcome(HeroProxy.Ins.BindVoidHeroRequest({ voidHeroUuid: voidUuid, boundHeroUuid: partner }));
  expect(await outcome(HeroProxy.Ins.UnbindVoidHeroRequest({ voidHeroUuid: voidUuid }))).toBe(Outcome.Reply);
  await settled();
  expect(["HeroVoidBindPreviewPanel", "HeroVoidUnbindPanel"].map((view) => UIMgr.Ins.isOpen(view))).toEqual([true, true]);

  // Its partner goes to another one.
  UIMgr.Ins.updateView("HeroVoidBindPreviewPanel", { oldInfo, newInfo: oldInfo, bindUuid: partner });
  HeroProxy.Ins.BindVoidHeroRequest({ voidHeroUuid: voidUuid, boundHeroUuid: partner });
  await until(() => !UIMgr.Ins.isOpen("HeroVoidBindPreviewPanel"));
});

test("a bond made or ended shows on its panel and on the hero's page though the answer was lost", async () => {
  server = await startServer();
  const { demo, faults } = server.world;
  startClient(server, "demo");
  await enterGame(until);
  await until(() => HeroModule.Ins.heroList.length);
  const [voidUuid, partner] = [VOID, GENERAL].map((subType) => HeroModule.Ins.getHeroBySubType(subType)!.uuid!) as [string, string];
  changeHeroes(demo, { [partner]: { pos: 0 } });
  await outcome(HeroProxy.Ins.GetHeroInfoRequest());
  const training = UIMgr.Ins.open<HeroQuickTrainView>("HeroQuickTrainView", UILayerType.View, { hero: HeroModule.Ins.getHero(voidUuid) });
  await onScreen("HeroQuickTrainView");
  const { tabBar } = training.ui;
  openScreen("HeroVoidBindPanel", { voidUuid });
  await onScreen("HeroVoidBindPanel");
  const { root, ui } = UIMgr.Ins.getView(HeroVoidBindPanel)!;
  trigger(root.getComponentsInChildren(HeroVoidBindPanelItem).find(({ data }) => data.hero.uuid === partner));
  triggerOn("HeroVoidBindPanel", "btn_main");
  faults.cut = { after: 0, times: 1, of: BindVoidHeroR_Hero_S2C };
  await waitAndTrigger("HeroVoidBindPreviewPanel", "btn_ok");
  await until(() => ui.btn_main.string === "解除绑定", 20);
  tabBar.setIndex(tabBar.data.find(({ text }) => text === "潜能")!.index);

  triggerOn("HeroVoidBindPanel", "btn_main");
  faults.cut = { after: 0, times: 1, of: UnbindVoidHeroR_Hero_S2C };
  await waitAndTrigger("HeroVoidUnbindPanel", "btn_ok");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await until(() => ui.btn_main.string === "虚空绑定", 20);
  expect(tabBar.data.map(({ index }) => index)).toContain(tabBar.currentIndex);
});
