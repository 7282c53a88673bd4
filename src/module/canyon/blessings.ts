import { SkillBaseLO } from "@/config/battle";
import { CanyonLevelLO } from "@/config/pve";
import type { CanyonBuff_Canyon_S2C as Blessing } from "@/proxy/proto/CanyonProto";

/** Returns the skill of a blessing at its level. */
export function skillOf({ subType, level }: Blessing): SkillBaseLO | undefined {
  const row = CanyonLevelLO.rows.find((one) => one.subType === subType && one.level === level);
  return SkillBaseLO.get(row?.skill ?? 0) ?? undefined;
}
