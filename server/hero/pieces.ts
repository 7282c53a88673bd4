import type { MaterialCost } from "@/config/equip";
import type { Fill } from "@/extension/socket/fields";
import type { UuidCostInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "../errors";
import { changeHoldings, type Holdings, type Player } from "../Player";
import { randomUUID } from "../random";

/** Gear that lies in stacks. A piece that a hero wears has an entry of its own. */
export interface Piece {
  uuid: string;
  code: number;
  num: number;
  heroUuid?: string;
}

export const pieceOf = <P extends Piece>(pieces: readonly P[], uuid: string | undefined): P =>
  pieces.find((piece) => piece.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Adds to a stack, or creates one. */
export function addToStack<P extends Piece>(pieces: P[], stack: P | undefined, added: Omit<P, "uuid">): P {
  if (stack) {
    stack.num += added.num;
    return stack;
  }
  const newStack = { ...added, uuid: randomUUID() } as P;
  pieces.push(newStack);
  return newStack;
}

export type Infos = Iterable<Fill<UuidCostInfo_GameDef_S2C>>;

/** Takes materials from the held pieces and returns them. `into` can't be one of them. */
export function takeMaterials<P extends Piece>(pieces: P[], into: P, infos: Infos = [], isMaterial: (piece: P) => boolean): P[] {
  const nums = new Map<string, number>();
  for (const { uuid = "", num = 0 } of infos) {
    if (num < 1 || uuid === into.uuid) refuse(ErrorCode.BadRequest);
    nums.set(uuid, (nums.get(uuid) ?? 0) + num);
  }
  return Array.from(nums, ([uuid, num]) => {
    const material = pieceOf(pieces, uuid);
    if (!isMaterial(material)) refuse(ErrorCode.BadRequest);
    if (material.num < num) refuse(ErrorCode.LackItem);
    material.num -= num;
    return { ...material, num };
  });
}

export const countOf = (pieces: readonly Piece[]): number => pieces.reduce((sum, { num }) => sum + num, 0);

/** Whether materials match the price of a section exactly. */
export function isExactPrice<P extends Piece>(
  eaten: readonly P[], costs: readonly MaterialCost[], fits: (piece: P, costs: readonly MaterialCost[]) => boolean,
): boolean {
  const isPaid = (cost: MaterialCost): boolean => {
    const [_quality, _star, count] = cost;
    return countOf(eaten.filter((piece) => fits(piece, [cost]))) === count;
  };
  return eaten.every((piece) => fits(piece, costs)) && costs.every(isPaid);
}

type Kind = "toys" | "runes" | "magicals";
type Pieces<K extends Kind> = NonNullable<Holdings[K]>;

/** Returns a player's pieces of a kind. Read only. */
export const heldPieces = <K extends Kind>({ holdings }: Player, kind: K): Pieces<K> => (holdings[kind] ?? []) as unknown as Pieces<K>;

/** Changes a copy of a player's pieces of a kind, which is kept if `act` succeeds. */
export function changePieces<K extends Kind, R>(player: Player, kind: K, act: (pieces: Pieces<K>) => R): R {
  const pieces = structuredClone(heldPieces(player, kind));
  const result = act(pieces);
  changeHoldings(player, { [kind]: pieces.filter(({ num }) => num > 0) });
  return result;
}
