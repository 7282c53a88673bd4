import type { MaterialCost } from "@/config/equip";
import type { Fill } from "@/extension/socket/fields";
import type { UuidCostInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "../errors";
import { hold, type Holdings, type Player } from "../Player";
import { randomUUID } from "../random";

/** What lies in stacks until a hero wears one of it, which then stands alone. */
export interface Piece {
  uuid: string;
  code: number;
  num: number;
  heroUuid?: string;
}

export const pieceOf = <P extends Piece>(pieces: readonly P[], uuid: string | undefined): P =>
  pieces.find((piece) => piece.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Adds to a stack, or begins one. */
export function addTo<P extends Piece>(pieces: P[], stack: P | undefined, more: Omit<P, "uuid">): P {
  if (!stack) pieces.push({ ...more, uuid: randomUUID() } as P);
  else stack.num += more.num;
  return stack ?? pieces.at(-1)!;
}

export type Infos = Iterable<Fill<UuidCostInfo_GameDef_S2C>>;

/** Takes materials out of what is held; those that they go into aren't among them. */
export function eat<P extends Piece>(pieces: P[], into: P, infos: Infos = [], isMaterial: (piece: P) => boolean): P[] {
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

/** Whether materials are just what a section asks for. */
export function isPaid<P extends Piece>(
  eaten: readonly P[], costs: readonly MaterialCost[], fits: (piece: P, costs: readonly MaterialCost[]) => boolean,
): boolean {
  return eaten.every((one) => fits(one, costs)) && costs.every((cost) => countOf(eaten.filter((one) => fits(one, [cost]))) === cost[2]);
}

type Kind = "toys" | "runes" | "magicals";
type Pieces<K extends Kind> = NonNullable<Holdings[K]>;

/** What a player holds of a kind, to be read only. */
export const heldPieces = <K extends Kind>({ holdings }: Player, kind: K): Pieces<K> => (holdings[kind] ?? []) as unknown as Pieces<K>;

/** Changes a copy of what a player holds of a kind, which holds once all has gone well. */
export function changePieces<K extends Kind, R>(player: Player, kind: K, act: (pieces: Pieces<K>) => R): R {
  const pieces = structuredClone(heldPieces(player, kind));
  const result = act(pieces);
  const left = pieces.filter(({ num }) => num > 0);
  hold(player, { [kind]: left });
  return result;
}
