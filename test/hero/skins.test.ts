import { afterEach, expect, test, vi } from "vitest";
import { HeroLO } from "@/config/hero";
import { UIMgr } from "@/core/manager/UIMgr";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { UILayerType } from "@/extension/view/ViewEnums";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroDermaModule } from "@/module/hero_derma/HeroDermaModule";
import { HeroSkinPanel } from "@/module/hero_derma/HeroSkinPanel";
import { HeroSkinPanelItem } from "@/module/hero_derma/SkinPanel";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { type GameServer, startServer } from "../../server";
import { onScreen, startClient, until } from "../support/client";
import { expectSameHoldings } from "../support/game";
import { enterGame } from "../support/screens";

const [DOBERMAN, SKIN, SKILL] = [1005, 1105, 13010020];

let server: GameServer;
afterEach(() => server.close());

test("a skin is bought, introduces itself, is worn with its skill and taken off again", async () => {
  server = await startServer();
  startClient(server, "demo");
  await enterGame(until);
  await until(() => HeroDermaModule.Ins.getDermaInfoByCode(1102));
  const hero = () => HeroModule.Ins.getHeroBySubType(DOBERMAN)!;
  const power = hero().fightCap!;
  UIMgr.Ins.open(HeroSkinPanel, UILayerType.View, { heroUuid: hero().uuid });
  await onScreen("HeroSkinPanel");
  const panel = UIMgr.Ins.getView(HeroSkinPanel)!;
  const button = panel.root.find("operateBtn")!;
  const tap = (node = button): void => node.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);
  expect(button.active).toBe(false);
  tap(panel.root.getComponentsInChildren(HeroSkinPanelItem)[1]!.node);
  tap();
  await onScreen("HeroGetView");
  expect(hero().dermaCode).toBeFalsy();
  await until(() => hero().fightCap! > power);
  tap();
  await until(() => hero().dermaCode === SKIN);
  expect([...hero().skillList!].map(({ code }) => code)).toContain(SKILL);
  tap();
  await until(() => !hero().dermaCode);
  await expectSameHoldings(server.world.demo);

  // Tables may list a hero's own look among the skins: it's there once, and not for sale.
  const own = vi.spyOn(HeroLO.get(hero().code!)!, "avatarCode", "get").mockReturnValue(SKIN);
  UIMgr.Ins.updateView(HeroSkinPanel, { heroUuid: hero().uuid });
  own.mockRestore();
  expect([button.active, panel.ui.attrList.dataProvider.length, panel.ui.content.dataProvider.length]).toEqual([false, 3, 1]);

  // A void hero's dress takes an item of its own; the others are for sale.
  const waits = (subType: number): boolean => HeroDermaModule.Ins.isHeroCanActiveSkin(HeroModule.Ins.getHeroBySubType(subType)!.code!);
  expect([1002, 1011].map(waits)).toEqual([false, false]);
  TestProxy.Ins.AddRewardsRequest({ rewards: JSON.stringify([[Entity.EEntityTypeItem, 54700601, 1]]) });
  await onScreen("CommonRewardView");
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => waits(1011));
});
