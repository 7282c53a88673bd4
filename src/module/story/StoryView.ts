import { BehaviorTree, BehaviorTreeEventType } from "@/core/behavior_tree/BehaviorTree";
import { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { HangUpModule } from "../hangup/HangUpModule";
import { StoryBlackboard } from "./StoryBlackboard";
import { StoryBuilderMgr } from "./StoryBuilderMgr";
import { StoryBTDataLoader } from "./StoryBTDataLoader";

/** Plays a story scene over the game. */
@RefClass
export class StoryView extends bind(BaseView, { bgLayer: GameSprite, btn_skip: GameButton }) {
  static override readonly demo = { id: 1 };
  override skinName = "guide/prefabs/story/story_view";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  override useDefaultAnimation = false;
  override isPlayDefaultCloseSound = false;

  override addEvents(): void {
    this.listen(this.runner, BehaviorTreeEventType.Complete, () => this.close());
    this.onPress(this.ui.btn_skip, () => this.close());
    this.undo(registerGame());
  }

  override updateView({ id }: { id: number }): void {
    this.runner.clear();
    this.root.getComponent(StoryBlackboard)!.clear();
    this.ui.bgLayer.source = HangUpModule.Ins.storyBackground;
    StoryBTDataLoader.Ins.load(() => {
      if (this.root.isValid) this.runner.add(StoryBuilderMgr.buildWithID(id));
    });
  }

  override onClose(): void {
    this.runner.clear();
    this.root.getComponent(StoryBlackboard)!.skip();
  }

  private get runner(): BehaviorTree {
    return this.root.getComponent(BehaviorTree)!;
  }
}
