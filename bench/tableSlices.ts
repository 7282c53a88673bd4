import { ConfigParser } from "@/config/parser/ConfigParser";
import { resetAll } from "@/extension/basecore/state";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { sampleBundle } from "../tools/tables/sample";

const { bundle } = sampleBundle(100_000);
const FRAME_MS = 8;

/** Returns how long each frame of a parse takes, in milliseconds. */
function frames(): number[] {
  resetAll();
  const times: number[] = [];
  new ConfigParser().parse(new BinaryReader(bundle));
  while (!ConfigParser.version) {
    const start = performance.now();
    UpdateMgr.Ins.onUpdate(0);
    times.push(performance.now() - start);
  }
  return times;
}

export const name = "the longest frame of a parse in slices, against 8 ms";
export const maxRatio = 1;
/** Takes the fastest of several parses for each frame, so that other load on the machine doesn't count. */
export function ratio(): number {
  const parses = Array.from({ length: 7 }, frames);
  return Math.max(...parses[0]!.map((_, i) => Math.min(...parses.map((times) => times[i]!)))) / FRAME_MS;
}
