import { ErrorCode, refuse } from "../errors";
import type { Fish } from "../holdings/fish";
import type { Player } from "../Player";

export const heldFish = ({ holdings }: Player): readonly Fish[] => (holdings.fish ?? []) as readonly Fish[];

export const ownFish = (player: Player, uuid: string | undefined): Fish =>
  heldFish(player).find((fish) => fish.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Those that no hero's tank holds. */
export const boxedFish = (player: Player): readonly Fish[] => heldFish(player);
