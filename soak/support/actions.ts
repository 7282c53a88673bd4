import { LoginStageType } from "@/core/agent/LoginStageType";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { Point } from "@/engine/geometry";
import { TouchDispatcher } from "@/engine/Touch";
import { i18n } from "@/extension/language/i18n";
import type { CommonTipsDialog } from "@/module/common/CommonTipsDialog";
import { at } from "../../test/support/scene";
import { canStart, isInGame, pressStart } from "../../test/support/screens";
import type { StillWorld } from "./StillWorld";

/** Enters the game from the login screen, or after a lost connection. */
export async function enter(game: StillWorld): Promise<void> {
  await game.until(() => {
    if (canStart(LoginStageType.DoLoginSucc, LoginStageType.StartLoginFaild)) pressStart();
    return isInGame();
  });
}

/** Taps a point, or drags from it to another. Runs no frames. */
export function tapOrDrag(from: Point, to = from): void {
  const { Ins } = TouchDispatcher;
  Ins.input("start", from.x, from.y);
  for (let i = 1; i <= 4; i++) Ins.input("move", from.x + ((to.x - from.x) * i) / 4, from.y + ((to.y - from.y) * i) / 4);
  Ins.input("end", to.x, to.y);
}

/** Questions that are asked before a game is left. */
const LEAVING = ["当前正在进行游戏，是否退出？", "确认不前往新服吗？"];

/** Presses the back key, or confirms the question that it has led to. */
export function back(): void {
  const question = UIMgr.Ins.getView<CommonTipsDialog>("CommonTipsDialog");
  const text = question?.isInit && !UIMgr.Ins.isCovered(question.root) ? question.ui.lb_text.string : "";
  if (question && LEAVING.some((leaving) => text.includes(i18n(leaving)))) tapOrDrag(at(question.ui.btn_confirm.node));
  else SDKMgr.Ins.androidBackBtn();
}
