import { SummonerEmojiLO } from "@/config/summoner";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { HeroBonusRule } from "../heroBonus";

/** Returns the attributes of the trainer's activated faces. For each attribute the last face counts; they don't add up. */
export function faceAttr(rows: Iterable<SummonerEmojiLO>, activated: readonly number[]): Dictionary<number, number> {
  const attrs = new Dictionary<number, number>();
  for (const { code, buff } of rows) {
    if (!activated.includes(code)) continue;
    for (const [type, value] of buff) attrs.add(type, value);
  }
  return attrs;
}

/** Activated faces strengthen all heroes, even if not worn. */
const faces: HeroBonusRule = (_hero, { faces: activated = [] }, rows) => ({ attr: faceAttr(rows(SummonerEmojiLO).all, activated) });

export default faces;
