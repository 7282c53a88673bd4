import { type ActionBtNodeParser, BaseActionBtNodeVo, type Going } from "@/core/behavior_tree/actions";
import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { isLeaving, isListOut } from "../../common/homecoming";
import { openScreen } from "../../common/openScreen";
import { StoryMgr } from "../../story/StoryMgr";
import type { BattleBlackboard } from "../BattleBlackboard";

/** Whoever is busy with something else, or on the way there, isn't disturbed. */
function isSeen({ blackboard }: ActionBtNodeParser): boolean {
  const { hud } = blackboard as BattleBlackboard;
  if (!hud) return true;
  const hub = UIMgr.Ins.getView("HangUpView");
  const isLeft = isLeaving() && !!hub?.isInit && hud.node.isUnder(hub.root);
  return !hud.isBackground && !isLeft && !UIMgr.Ins.isCovered(hud.node);
}

/** A screen that stands before the battle until it closes by itself. */
function screen(name: string, data: unknown): Going {
  openScreen(name, data);
  return { advance: () => !UIMgr.Ins.isOpen(name), stop: () => UIMgr.Ins.close(name, true) };
}

/** Tells who the boss is. */
@RefClass
export class BattleBossDescBtNodeVo extends BaseActionBtNodeVo {
  Code = 0;

  override act(node: ActionBtNodeParser): Going | void {
    if (this.Code && isSeen(node)) return screen("BattleBossDescView", { code: this.Code });
  }
}

/** Announces a boss. */
@RefClass
export class BattleBossTipBtNodeVo extends BaseActionBtNodeVo {
  /** The name of the banner's animation. */
  Name = "";

  override act(node: ActionBtNodeParser): Going | void {
    if (this.Name && isSeen(node) && !isListOut()) return screen("BattleBossTipView", [this.Name]);
  }
}

/** Holds the battle while a story scene plays. */
@RefClass
export class BattleStoryBtNodeVo extends BaseActionBtNodeVo {
  Story = 0;

  override act(node: ActionBtNodeParser): Going | void {
    if (!this.Story || !isSeen(node)) return;
    StoryMgr.Ins.playStory(this.Story);
    return { advance: () => !StoryMgr.Ins.isStroyPlaying(), stop: () => StoryMgr.Ins.stop() };
  }
}
