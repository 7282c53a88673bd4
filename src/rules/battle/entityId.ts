import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";

// An entity's id is its side, a 1 and its two-digit position: 1101 is the attackers' first, 2110 the defenders' tenth.

export const entityId = (side: Side, position: number): number => side * 1000 + 100 + position;
export const sideOf = (id: number): Side => (id < 2000 ? Side.EBattleSideAttack : Side.EBattleSideDefence);
export const positionOf = (id: number): number => id % 100;
