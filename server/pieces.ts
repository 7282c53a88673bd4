import { ErrorCode, refuse } from "./errors";
import type { Holdings, Player } from "./Player";
import { randomUUID } from "./random";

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

/** Changes a copy of what a player holds of a kind, which holds once all has gone well. */
export function changePieces<P extends Piece, R>(player: Player, kind: "toys" | "runes" | "magicals", act: (pieces: P[]) => R): R {
  const pieces = structuredClone(player.holdings[kind] ?? []) as unknown as P[];
  const result = act(pieces);
  const left = pieces.filter(({ num }) => num > 0);
  Object.assign(player, { holdings: { ...player.holdings, [kind]: left } as Holdings });
  return result;
}
