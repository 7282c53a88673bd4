import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { Monitor } from "@/extension/profiler/Monitor";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";

/** Seconds per measurement. */
const PERIOD = 1;

/** Shows frame times, and the numbers of resource holders and textures. */
@RefClass
export class ProfilerView extends bind(BaseView, { lb_frames: GameLabel, lb_memory: GameLabel }) {
  override skinName = "gm/prefabs/profiler_view";
  override isBlockInputEvents = false;

  override addEvents(): void {
    /** Milliseconds of each frame. */
    let frameTimes: number[] = [];
    let lastTime = TimeMgr.Ins.realTime;
    this.every(0, () => {
      const now = TimeMgr.Ins.realTime;
      frameTimes.push((now - lastTime) * 1000);
      lastTime = now;
    });
    this.every(PERIOD, () => {
      const totalTime = frameTimes.reduce((sum, time) => sum + time, 0);
      this.ui.lb_frames.string = `${Math.round((1000 * frameTimes.length) / totalTime)} fps  ${Math.max(...frameTimes).toFixed(0)} ms`;
      this.ui.lb_memory.string = `${Monitor.Ins.profilers.length} holders  ${Monitor.Ins.textures.size} textures`;
      frameTimes = [];
    });
  }
}
