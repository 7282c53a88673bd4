import { type ActionBtNodeParser, BaseActionBtNodeVo, type TimedAction } from "@/core/behavior_tree/actions";
import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { isLeavingHome, isListUnfolded } from "../../common/homecoming";
import type { ScreenData, ScreenName } from "../../common/openScreen";
import { StoryMgr } from "../../story/StoryMgr";
import type { BattleBlackboard } from "../BattleBlackboard";

/** Whether the player sees the battle: nothing covers it, and no other screen is about to open. */
function isSeen({ blackboard }: ActionBtNodeParser): boolean {
  const { hud } = blackboard as BattleBlackboard;
  if (!hud) return true;
  const hub = UIMgr.Ins.getView("HangUpView");
  const isPlayerLeaving = isLeavingHome() && !!hub?.isInit && hud.node.isUnder(hub.root);
  return !hud.isBackground && !isPlayerLeaving && !UIMgr.Ins.isCovered(hud.node);
}

/** Opens a screen. The battle waits until it closes. */
function openAndWait<S extends ScreenName>(name: S, data: ScreenData<S>): TimedAction {
  UIMgr.Ins.open(name, UILayerType.View, data);
  return { advance: () => !UIMgr.Ins.isOpen(name), stop: () => UIMgr.Ins.close(name, true) };
}

/** Introduces the boss. */
@RefClass
export class BattleBossDescBtNodeVo extends BaseActionBtNodeVo {
  Code = 0;

  override act(node: ActionBtNodeParser): TimedAction | void {
    if (this.Code && isSeen(node)) return openAndWait("BattleBossDescView", { code: this.Code });
  }
}

/** Announces a boss. */
@RefClass
export class BattleBossTipBtNodeVo extends BaseActionBtNodeVo {
  /** Name of the banner's animation. */
  Name = "";

  override act(node: ActionBtNodeParser): TimedAction | void {
    if (this.Name && isSeen(node) && !isListUnfolded()) return openAndWait("BattleBossTipView", [this.Name]);
  }
}

/** Holds the battle while a story scene plays. */
@RefClass
export class BattleStoryBtNodeVo extends BaseActionBtNodeVo {
  Story = 0;

  override act(node: ActionBtNodeParser): TimedAction | void {
    if (!this.Story || !isSeen(node)) return;
    StoryMgr.Ins.playStory(this.Story);
    return { advance: () => !StoryMgr.Ins.isStroyPlaying(), stop: () => StoryMgr.Ins.stop() };
  }
}
