import { BytesAsset } from "@/engine/assets";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import { SkillBTData } from "./SkillBTData";

export enum SkillBTDataLoaderEventType {
  Loaded = 0,
}

/** Keeps how the skills are presented, for the whole run. */
export class SkillBTDataLoader extends Listener {
  static get Ins(): SkillBTDataLoader {
    return ins(SkillBTDataLoader);
  }

  private data = new SkillBTData();

  loadConfig(path: string): void {
    ResourceManager.sInstance.load(path, BytesAsset, (error, asset) => {
      const data = asset && StreamMgr.Ins.getVo<SkillBTData>(QuickLZ.decompress(asset.bytes));
      if (!data) return this.logError(path, error);
      this.data = data;
      this.dispatchEvent(SkillBTDataLoaderEventType.Loaded);
    });
  }
}
