import { SkillBaseLO } from "@/config/battle";
import { CanyonLevelLO } from "@/config/pve";
import type { CanyonBuff_Canyon_S2C as Blessing } from "@/proxy/proto/CanyonProto";

/** Returns the skill of a blessing at its level. */
export function skillOf({ subType, level }: Blessing): SkillBaseLO | undefined {
  const blessingRow = CanyonLevelLO.rows.find((row) => row.subType === subType && row.level === level);
  return SkillBaseLO.get(blessingRow?.skill ?? 0) ?? undefined;
}
