import "./behavior";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import type { StoryBTData, StoryBtVo } from "./StoryBTData";

/** Loads the story scenes once, and keeps them. */
export class StoryBTDataLoader extends BaseLog {
  static get Ins(): StoryBTDataLoader {
    return ins(StoryBTDataLoader);
  }

  private stories: Map<string, StoryBtVo> | undefined;

  /** Calls back when the scenes are loaded, or can't be. */
  load(done: () => void): void {
    if (this.stories) return done();
    const path = ResPathUtils.getStoriesPathPath("data");
    ResourceManager.sInstance.loadBytes(path, (error, bytes) => {
      try {
        if (!bytes) throw error;
        const { Stories } = StreamMgr.Ins.getVo<StoryBTData>(QuickLZ.decompress(bytes))!;
        this.stories = new Map(Stories.map((story) => [story.Id, story]));
      } catch (reason) {
        this.logError(path, reason);
      }
      done();
    });
  }

  getStoryVo(id: string): StoryBtVo | undefined {
    return this.stories?.get(id);
  }
}
