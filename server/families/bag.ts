import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import type { Fill } from "@/extension/socket/fields";
import type { Item_Bag_S2C } from "@/proxy/proto/BagProto";
import * as BagProto from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply } from "@/rules/costs";
import { ticketOf } from "@/rules/tickets";
import { isMaterial } from "@/rules/treasures";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { changePieces, heldPieces, type Piece, pieceOf } from "../hero/pieces";
import { magicalRecord } from "../holdings/magical";
import { redeem } from "../payment/orders";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";
import { constant, row, rows } from "../tables";

/** Most crystals opened at once. */
const MAX_CRYSTALS = 10;

/** Opens boxes, or refuses if there is no room for their treasures. */
function open(player: Player, cost: Triple[], content: Triple[]): Settled {
  let treasures = 0;
  for (const [type, _code, num] of content) if (type === Number(Entity.EEntityTypeMagical)) treasures += num;
  const heldTreasures = player.holdings.magicals?.length ?? 0;
  if (treasures && heldTreasures + treasures > constant("PetBagMaxSize")) refuse(ErrorCode.Limit);
  return settle(player, cost, content);
}

/** Exchanges a ticket and a treasure or rune for what the ticket offers. `uuids` is a JSON list with that piece's uuid. */
function exchange(player: Player, ticket: ItemLO, uuids: string): Settled {
  const { isOfTreasures, target, takes } = ticketOf(ticket, rows);
  const [type, kind] = isOfTreasures ? ([Entity.EEntityTypeMagical, "magicals"] as const) : ([Entity.EEntityTypeRune, "runes"] as const);
  const [uuid, ...others] = (Json.parse(uuids) ?? []) as string[];
  const piece = pieceOf<Piece>(heldPieces(player, kind), uuid);
  if (others.length || !takes(piece) || (isOfTreasures && !isMaterial(magicalRecord(piece)))) refuse(ErrorCode.BadRequest);
  const { clientCost, clientReward } = settle(player, [[Entity.EEntityTypeItem, ticket.id, 1]], [[type, target, 1]]);
  changePieces(player, kind, (pieces) => void pieceOf(pieces, uuid).num--);
  return { clientReward, clientCost: { ...clientCost, [kind]: [{ uuid, num: 1 }] } };
}

export const itemList = ({ holdings }: Player): Fill<Item_Bag_S2C>[] =>
  Object.entries(holdings.items).map(([code, num]) => ({ code: Number(code), num }));

export default family("Bag", Feature.Bag, BagProto, {
  GetPlayerItem: (_message, { player }) => ({ itemList: itemList(player) }),

  /** A choice box gives the entry `id`; a random box draws for each opening. */
  UseProp({ code = 0, num = 0, id, ext = "" }, session) {
    const { player } = session;
    const item = row(ItemLO, code);
    const { type, effect, rewardsShow } = item;
    if (type === ItemType.EPropTypeRecharge || type === ItemType.EPropTypeRechargeGold) return redeem(session, id ?? 0, code, num, ext);
    if (type === ItemType.EPropTypeMagicalExchange || type === ItemType.EPropTypeRuneExchange) {
      return num === 1 ? exchange(player, item, ext) : refuse(ErrorCode.BadRequest);
    }
    const cost: Triple[] = [[Entity.EEntityTypeItem, code, num]];
    if (type === ItemType.EPropTypeRandomBox) {
      const entries = JSON.parse(rewardsShow) as [...Triple, probability: number][];
      const boxes = Math.min(num, player.holdings.items[code] ?? 0);
      const content = Array.from({ length: boxes }, (): Triple => {
        const [prizeType, prizeCode, count] = pick(entries, ([_type, _code, _num, probability]) => probability);
        return [prizeType, prizeCode, count];
      });
      return open(player, cost, content);
    }
    const isChoice = type === ItemType.EPropTypeSelectBox;
    if (!isChoice && type !== ItemType.EPropTypeFixedBox) refuse(ErrorCode.NotBuilt);
    let content = JSON.parse(effect) as Triple[];
    if (isChoice && content.length > 1) content = content.filter(([_type, choice]) => choice === id);
    if (!content.length) refuse(ErrorCode.BadRequest);
    return open(player, cost, multiply(content, num));
  },

  /** Opens crystals. Each gives the content of its kind, and points for its rarity. */
  UsePropBySort({ code = 0, num = 0 }, session) {
    const { type, effect, color } = row(ItemLO, code);
    if (type !== ItemType.EPropTypeCrystalTowerBox || num > MAX_CRYSTALS) refuse(ErrorCode.BadRequest);
    const { pool } = JSON.parse(effect) as { pool: Triple[] };
    const points: Triple = [Entity.EEntityTypeMoney, Currency.EPropertyTypeCrystalTower, color - 1];
    const settled = settle(session.player, [[Entity.EEntityTypeItem, code, num]], multiply([...pool, points], num));
    countDeed(session, When.CrystalTowerOpenTowerBox, num);
    return settled;
  },

  Compound({ code = 0, num = 0 }, { player }) {
    const { type, effect } = row(ItemLO, code);
    if (![ItemType.EPropTypeChip, ItemType.EPropTypeChip2].includes(type)) refuse(ErrorCode.BadRequest);
    const { pool, compoundNum } = JSON.parse(effect) as { pool: Triple[]; compoundNum: number };
    return settle(player, [[Entity.EEntityTypeItem, code, num * compoundNum]], multiply(pool, num));
  },

  SellProp({ code = 0, num = 0 }, { player }) {
    const price = row(ItemLO, code).sellRewards;
    if (!price.length) refuse(ErrorCode.BadRequest);
    return settle(player, [[Entity.EEntityTypeItem, code, num]], multiply(price, num));
  },
});
