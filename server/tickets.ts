import type { ItemLO } from "@/config/item";
import { Json } from "@/extension/basecore/Json";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ticketOf } from "@/rules/tickets";
import { isMaterial } from "@/rules/treasures";
import { ErrorCode, refuse } from "./errors";
import { magicalRecord } from "./holdings/magical";
import { changePieces, type Piece, pieceOf } from "./pieces";
import type { Player } from "./Player";
import { settle, type Settled } from "./settle";
import { rows } from "./tables";

/** Gives what a ticket is for, and takes the treasure or rune that the player names in a list of one. */
export function exchange(player: Player, ticket: ItemLO, named: string): Settled {
  const { isOfTreasures, target, takes } = ticketOf(ticket, rows);
  const [type, kind] = isOfTreasures ? ([Entity.EEntityTypeMagical, "magicals"] as const) : ([Entity.EEntityTypeRune, "runes"] as const);
  const [uuid, ...others] = (Json.parse(named) ?? []) as string[];
  const piece = pieceOf<Piece>((player.holdings[kind] ?? []) as Piece[], uuid);
  if (others.length || !takes(piece) || (isOfTreasures && !isMaterial(magicalRecord(piece)))) refuse(ErrorCode.BadRequest);
  const { clientCost, clientReward } = settle(player, [[Entity.EEntityTypeItem, ticket.id, 1]], [[type, target, 1]]);
  changePieces(player, kind, (pieces) => void pieceOf(pieces, uuid).num--);
  return { clientReward, clientCost: { ...clientCost, [kind]: [{ uuid, num: 1 }] } };
}
