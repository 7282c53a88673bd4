import { FishEquipLO, FishingAttrPoolLO } from "@/config/fishing";
import type * as FishingProto from "@/proxy/proto/FishingProto";
import { EFishingEquipRefreshUseType_Fishing_Enum as PaidBy } from "@/proxy/proto/FishingProto";
import { gearLevel } from "@/rules/fishing";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { isTaskDone } from "../families/task";
import type { Handlers } from "../Family";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";
import { type Gear, fisher, gearInfo } from "./fisher";

/** Returns a piece of gear. Refuses unknown codes. */
function pieceOf(player: Player, world: World, code: number): Gear {
  row(FishEquipLO, code);
  const { gear } = fisher(player, world);
  gear[code] ??= { level: 1, current: [], fresh: [] };
  return gear[code];
}

/** Draws attributes of different kinds. */
function drawAttrs(count: number): Gear["fresh"] {
  const drawn: Gear["fresh"] = [];
  let pool = rows(FishingAttrPoolLO).all;
  while (drawn.length < count) {
    const { code, type, valueRage } = pick(pool, ({ weight }) => weight);
    const [min, max] = valueRage!;
    drawn.push({ type, code, value: min + randomInt(max - min + 1) });
    pool = pool.filter((attr) => attr.type !== type);
  }
  return drawn;
}

export const gear: Handlers<typeof FishingProto> = {
  FishingEquipUpGrade({ code = 0 }, { player, world }) {
    const piece = pieceOf(player, world, code);
    const next = gearLevel(code, piece.level + 1, rows) ?? refuse(ErrorCode.Limit);
    if (next.unlockTask && !isTaskDone(player, world, next.unlockTask)) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, next.costs ?? []);
    piece.level++;
    return { clientCost, fishEquip: gearInfo(code, piece) };
  },

  /** One attribute more for each three levels. */
  FishingEquipRefreshAttr({ code = 0, useType = 0 }, { player, world }) {
    const piece = pieceOf(player, world, code);
    const price = (useType as PaidBy) === PaidBy.Money ? "FishingRefreshAttrMoney" : "FishingRefreshAttrItem";
    const { clientCost } = settle(player, constant(price));
    piece.fresh = drawAttrs(1 + Math.floor(piece.level / 3));
    return { clientCost, fishEquip: gearInfo(code, piece) };
  },

  FishingEquipSaveAttr({ code = 0 }, { player, world }) {
    const piece = pieceOf(player, world, code);
    if (!piece.fresh.length) refuse(ErrorCode.BadRequest);
    piece.current = piece.fresh;
    piece.fresh = [];
    return { fishEquip: gearInfo(code, piece) };
  },
};
