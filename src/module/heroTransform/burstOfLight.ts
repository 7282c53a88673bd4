import { Undo } from "@/extension/basecore/Undo";
import type { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** The layers of the light. */
interface Layers {
  glow: GameSpine;
  burst: GameSpine;
  effect: GameSpine;
}

/** Lets light burst, stay for so many seconds, and go out. Returns a function that cancels: `this.undo(burstOfLight(…))`. */
export function burstOfLight({ glow, burst, effect }: Layers, model: string, seconds: number, done?: () => void): () => void {
  const undo = new Undo();
  const play = (action: string, onEnd: () => void): void => undo.add(playOnce(effect, action, onEnd));
  const fadeOut = (): void => {
    glow.source = burst.source = "";
    play("ui_tpcg_xiaoshi", () => {
      effect.source = "";
      done?.();
    });
  };
  glow.source = burst.source = effect.source = `heroTransform/new_spine/ui_tpcg/${model}`;
  glow.restartLoop("ui_tpcg_xunhuan");
  burst.restart("ui_tpcg_chuxian_02");
  play("ui_tpcg_chuxian_01", () => {
    const timer = TimeMgr.Ins.callLater(seconds, fadeOut);
    undo.add(() => TimeMgr.Ins.remove(timer));
  });
  return () => undo.run();
}
