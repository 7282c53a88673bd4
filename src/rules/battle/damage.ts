import type { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { sideOf } from "./entityId";

/** What one side has suffered in a battle. */
export const damageTo = (side: Side, results: Iterable<{ entityId?: number; totalInjury?: number }>): number =>
  [...results].reduce((sum, { entityId = 0, totalInjury = 0 }) => sum + (sideOf(entityId) === side ? totalInjury : 0), 0);
