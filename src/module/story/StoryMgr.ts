import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { type Carries, Listener } from "@/extension/eventListener/Listener";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { openScreen } from "../common/openScreen";
import { StoryBTDataLoader } from "./StoryBTDataLoader";

export enum StoryMgrEventType {
  /** Carries the scene's id. */
  StoryEnd = 0,
}

/** Plays story scenes, one at a time. */
export class StoryMgr extends Listener {
  static get Ins(): StoryMgr {
    return ins(StoryMgr);
  }

  declare readonly events: Carries<StoryMgrEventType, { [StoryMgrEventType.StoryEnd]: [id: number] }>;

  private playing: number | undefined;

  constructor() {
    super();
    // The end is also reported when the view is closed from elsewhere, or can't be loaded.
    UIMgr.Ins.addListener(UIEventType.Close, (_event, [name]) => name === "StoryView" && this.stop(), this);
  }

  /** Plays a scene in place of the current one. A scene that doesn't exist ends at once. */
  playStory(id: number): void {
    this.stop();
    this.playing = id;
    StoryBTDataLoader.Ins.load(() => {
      if (this.playing !== id) return;
      if (StoryBTDataLoader.Ins.getStoryVo(String(id))) {
        openScreen("StoryView", { id }, UILayerType.Tooltip);
      } else {
        this.logWarning("no story", id);
        this.end(id);
      }
    });
  }

  isStroyPlaying(): boolean {
    return this.playing !== undefined;
  }

  stop(): void {
    if (this.playing !== undefined) this.end(this.playing);
  }

  /** Ends a scene, and reports it. */
  end(id: number): void {
    if (this.playing !== id) return;
    this.playing = undefined;
    UIMgr.Ins.close("StoryView");
    this.dispatchEvent(StoryMgrEventType.StoryEnd, id);
  }
}
