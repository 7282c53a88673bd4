import { TimeMgr } from "@/extension/time/TimeMgr";

/** The frame's pass over that many timers, three of them due in every frame. */
function pass(timers: number): () => void {
  const time = new TimeMgr();
  for (let i = 0; i < timers; i++) time.callInterval(i < 3 ? 0 : 1e9 + i, () => {});
  return () => time.onUpdate(1 / 60);
}

export const name = "a frame's pass over 10,000 timers, against 10";
export const maxRatio = 1.3;
export const ours = pass(10_000);
export const peer = pass(10);
