import { beforeEach, expect, test } from "vitest";
import { PropertyColorLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import "@/module/common/CommonRulerHelperView";
import { CommonModule } from "@/module/common/CommonModule";
import { CommonTipsAnswer, CommonTipsDialog, type CommonTipsData } from "@/module/common/CommonTipsDialog";
import "@/module/wallet/CurrencyEntity";
import { onScreen, until } from "../support/client";
import { step, tap } from "../support/scene";
import { fillTable } from "../support/tables";
import { startViews } from "../support/views";

const { Cancel, Confirm, Ad } = CommonTipsAnswer;
let answers: CommonTipsAnswer[];

beforeEach(() => {
  startViews();
  fillTable(PropertyColorLO, [{ type: 1, code: 1, icon: "gem" }]);
  UserCacheMgr.Ins.login(1);
  answers = [];
});

/** Asks a question, and gives its dialog if one opens. */
async function ask(question: CommonTipsData): Promise<CommonTipsDialog | undefined> {
  CommonModule.Ins.showCommonTip({ clickCB: ({ type }) => answers.push(type), ...question });
  const dialog = UIMgr.Ins.getView(CommonTipsDialog);
  if (dialog) await onScreen(CommonTipsDialog);
  return dialog;
}

async function press(target: Node | Point): Promise<void> {
  tap(target);
  await until(() => !UIMgr.Ins.isOpen(CommonTipsDialog));
}

test.each<[string, CommonTipsData, string]>([
  ["a text as it stands", { commonTips: "走吗" }, "走吗"],
  [
    "lines in their looks",
    { commonTips: [{ text: "一" }, { text: "二", style: { size: 22, textColor: "3eff11" } }] },
    "<color=#ffffff><size=28>一</size></color><br/><color=3eff11><size=22>二</size></color>",
  ],
  ["a price before any text", { commonTips: "走吗", cost: [[1, 1, 20]], costTips: "，刷新吗" }, "消耗 gem x20，刷新吗"],
  ["a price in other words", { cost: [[1, 1, 3]], costTips: "买一个", customTips: "当前持有" }, "当前持有 gem x3 买一个"],
])("the dialog shows %s", async (_, question, text) => {
  const { lb_text, toggle, ad_node } = (await ask(question))!.ui;
  const shown = lb_text.string.replace(/<img src='shuzhi\/(\w+)'[^>]*>/g, "$1 ");
  expect(question.cost ? shown.replace(/<[^>]+>/g, "") : shown).toBe(text);
  expect([toggle.node.active, ad_node.node.active]).toEqual([false, false]);
});

/** Left of every dialog. */
const BESIDE = { x: 5, y: 640 };

test("each button answers once; the close button and a tap beside the question cancel unless they are to say nothing", async () => {
  const adConfig = { btn_lb: "(1/5)", tip: "", endTime: 1e10 };
  await press((await ask({}))!.ui.btn_confirm.node);
  await press((await ask({}))!.ui.btn_cancle.node);
  await press((await ask({ adConfig }))!.ui.ad_node.ui.btn_ad.node);
  await press((await ask({}))!.ui.btn_close.node);
  await press((await ask({ closeDoneCallBack: true }))!.ui.btn_close.node);
  await ask({});
  SDKMgr.Ins.androidBackBtn();
  for (const closeDoneCallBack of [true, false]) {
    await ask({ closeDoneCallBack });
    // Too early: it may be the second of two quick taps.
    tap(BESIDE);
    step(0.4);
    expect(UIMgr.Ins.isOpenAndShowed(CommonTipsDialog)).toBe(true);
    await press(BESIDE);
  }
  expect(answers).toEqual([Confirm, Cancel, Ad, Cancel, Cancel, Cancel]);
});

test("a question that has to be answered is cancelled once by whatever closes it", async () => {
  await press((await ask({ clickBtnClose: true }))!.ui.btn_confirm.node);
  for (const clickBtnClose of [true, false]) {
    await ask({ clickBtnClose });
    if (clickBtnClose) step(0.4);
    if (clickBtnClose) tap(BESIDE);
    UIMgr.Ins.close(CommonTipsDialog);
    await until(() => !UIMgr.Ins.isOpen(CommonTipsDialog));
  }
  expect(answers).toEqual([Confirm, Cancel]);
});

test("the back key closes what lies in front of a question first", async () => {
  await ask({});
  UIMgr.Ins.open("CommonRulerHelperView", UILayerType.Tooltip, { content: "" });
  for (const left of [["CommonTipsDialog"], []]) {
    SDKMgr.Ins.androidBackBtn();
    await until(() => UIMgr.Ins.shownNames.length === left.length);
    expect(UIMgr.Ins.shownNames).toEqual(left);
  }
});

test("a question that the player has confirmed and silenced is answered for them for the rest of the day", async () => {
  const question = { cb: true, source: "refresh" };
  for (const button of ["btn_cancle", "btn_confirm"] as const) {
    const { ui } = (await ask(question))!;
    expect(ui.toggle.isChecked).toBe(false);
    tap(ui.toggle.node);
    await press(ui[button].node);
  }
  expect(await ask(question)).toBeUndefined();
  expect(answers).toEqual([Cancel, Confirm, Confirm]);
  await press((await ask({ ...question, source: "sell" }))!.ui.btn_close.node);
  UserCacheMgr.Ins.setDateStr("tomorrow");
  expect(await ask(question)).toBeDefined();
});
