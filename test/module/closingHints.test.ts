import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { until } from "../support/client";
import { startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";
import { step } from "../support/scene";

startGame("demo");

test.each([
  ["ActView337EndView", "点击空白区域关闭"],
  ["BattleResultView", "点击空白区域关闭"],
  ["CommonRewardPreviewView", "点击空白区域关闭"],
  ["HangupRewardPreviewView", "点击空白区域关闭"],
  ["HangupSectionPassView", "点击空白进入下一章"],
  ["highPVPEndRankView", "点击空白区域关闭"],
  ["PlayerLevelUpPanel", "点击任意空白地方关闭"],
  ["CanyonMagicalListView", "点击空白处关闭"],
  ["TrialBossNewRecordView", "点击空白处关闭"],
  ["HeroUpSectionSuccessView", "点击空白处关闭"],
  ["HeroAttrDetailView", "点击空白处关闭"],
  ["HeroPotentialityAttrView", "点击空白处关闭"],
])("%s closes by a tap on the text that tells how", async (name, hint) => {
  await openScreen(name, until);
  // It doesn't close by taps that come too soon after it opened, or after each other.
  step(1);
  await waitAndTap(hint);
  expect(UIMgr.Ins.isOpen(name)).toBe(false);
});
