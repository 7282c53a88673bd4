import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";

// An entity's id is its side, a 1, and its position: 1101 stands first on the attacking side, 2110 tenth on the other.

export const entityId = (side: Side, position: number): number => side * 1000 + 100 + position;
export const sideOf = (id: number): Side => (id < 2000 ? Side.EBattleSideAttack : Side.EBattleSideDefence);
export const positionOf = (id: number): number => id % 100;
