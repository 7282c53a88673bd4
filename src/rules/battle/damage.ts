import type { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { sideOf } from "./entityId";

/** Returns the total damage that one side has taken. */
export const damageTo = (side: Side, results: Iterable<{ entityId?: number; totalInjury?: number }>): number =>
  [...results].reduce((sum, { entityId = 0, totalInjury = 0 }) => sum + (sideOf(entityId) === side ? totalInjury : 0), 0);
