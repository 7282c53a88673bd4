import { SummonerEmojiLO } from "@/config/summoner";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { ShareOf } from "../share";

/** What the trainer's activated faces give together, by attribute: a later one replaces what an earlier one gives. */
export function faceAttr(rows: Iterable<SummonerEmojiLO>, activated: readonly number[]): Dictionary<number, number> {
  const all = new Dictionary<number, number>();
  for (const { code, buff } of rows) if (activated.includes(code)) for (const [type, value] of buff) all.add(type, value);
  return all;
}

/** They make all heroes stronger, worn or not. */
const faces: ShareOf = (_hero, { faces: activated = [] }, rows) => ({ attr: faceAttr(rows(SummonerEmojiLO).all, activated) });

export default faces;
