import "./behavior";
import { spread } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import type { SkillBTData, SkillBtVo } from "./SkillBTData";

export enum SkillBTDataLoaderEventType {
  Loaded = 0,
}

/** Seconds until the next attempt to load the data. They double each time. */
const WAIT = { first: 5, longest: 300 };

/** Loads the skills' presentations. Until they have come, battles use a stand-in. */
export class SkillBTDataLoader extends Listener {
  static get Ins(): SkillBTDataLoader {
    return ins(SkillBTDataLoader);
  }

  private data: SkillBTData | undefined;
  private readonly skills = new Map<number, SkillBtVo>();
  private timer = 0;
  private retrySeconds = WAIT.first;

  get isLoaded(): boolean {
    return !!this.data;
  }

  loadConfig(path: string): void {
    ResourceManager.sInstance.loadBytes(path, (error, bytes) => {
      try {
        if (!bytes) throw error;
        this.store(StreamMgr.Ins.getVo<SkillBTData>(QuickLZ.decompress(bytes))!);
      } catch (reason) {
        this.logError(path, reason);
        this.timer = TimeMgr.Ins.callLater(spread(this.retrySeconds), () => this.loadConfig(path));
        this.retrySeconds = Math.min(this.retrySeconds * 2, WAIT.longest);
      }
    });
  }

  getSkillBtVo(skillId: number): SkillBtVo | undefined {
    return this.skills.get(skillId) ?? this.data?.Default ?? undefined;
  }

  dispose(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  private store(data: SkillBTData): void {
    for (const presentation of data.Skills) {
      for (const skillId of presentation.Skills) this.skills.set(skillId, presentation);
    }
    this.data = data;
    this.dispatchEvent(SkillBTDataLoaderEventType.Loaded);
  }
}
