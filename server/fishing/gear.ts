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

function piece(player: Player, world: World, code: number): Gear {
  row(FishEquipLO, code);
  return (fisher(player, world).gear[code] ??= { level: 1, current: [], fresh: [] });
}

/** Draws attributes of different kinds. */
function roll(count: number): Gear["fresh"] {
  const drawn: Gear["fresh"] = [];
  for (let left = rows(FishingAttrPoolLO).all; drawn.length < count; ) {
    const { code, type, valueRage } = pick(left, ({ weight }) => weight);
    const [least, most] = valueRage!;
    drawn.push({ type, code, value: least + randomInt(most - least + 1) });
    left = left.filter((other) => other.type !== type);
  }
  return drawn;
}

export const gear: Handlers<typeof FishingProto> = {
  FishingEquipUpGrade({ code = 0 }, { player, world }) {
    const own = piece(player, world, code);
    const next = gearLevel(code, own.level + 1, rows) ?? refuse(ErrorCode.Limit);
    if (next.unlockTask && !isTaskDone(player, world, next.unlockTask)) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, next.costs ?? []);
    own.level++;
    return { clientCost, fishEquip: gearInfo(code, own) };
  },

  /** One attribute more for each three levels. */
  FishingEquipRefreshAttr({ code = 0, useType = 0 }, { player, world }) {
    const own = piece(player, world, code);
    const price = (useType as PaidBy) === PaidBy.Money ? "FishingRefreshAttrMoney" : "FishingRefreshAttrItem";
    const { clientCost } = settle(player, constant(price));
    own.fresh = roll(1 + Math.floor(own.level / 3));
    return { clientCost, fishEquip: gearInfo(code, own) };
  },

  FishingEquipSaveAttr({ code = 0 }, { player, world }) {
    const own = piece(player, world, code);
    if (!own.fresh.length) refuse(ErrorCode.BadRequest);
    Object.assign(own, { current: own.fresh, fresh: [] });
    return { fishEquip: gearInfo(code, own) };
  },
};
