import { RuneCombineLO, type RuneCost, RuneLO } from "@/config/equip";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as RuneProto from "@/proxy/proto/RuneProto";
import { RuneCombineCostType_Rune_Enum as CostType } from "@/proxy/proto/RuneProto";
import { isSlotOpen, typeOfSlot } from "@/rules/runes";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { ownHero } from "../hero/heroes";
import { heldPieces, pieceOf } from "../hero/pieces";
import { addRunes, changeRunes, type Rune, runeRecord, takeOff } from "../holdings/rune";
import { challengeInfo } from "../modes/hangUp";
import { randomUUID } from "../random";
import { settle } from "../settle";
import { row, rows } from "../tables";

/** Whether a rune fits a recipe's ingredient. */
function fits({ code, heroUuid }: Rune, [costType, values]: RuneCost): boolean {
  if (heroUuid) return false;
  if ((costType as CostType) === CostType.TypeLevel) {
    const [type, level] = values;
    const rune = row(RuneLO, code);
    return rune.type === type && rune.level === level;
  }
  const [entityType, runeCode] = values;
  return (entityType as Entity) === Entity.EEntityTypeRune && code === runeCode;
}

export default family("Rune", Feature.Rune, RuneProto, {
  GetRuneInfo: (_message, { player }) => ({ runeList: heldPieces(player, "runes").map(runeRecord) }),

  /** What the position held before goes back. */
  PutOnRune({ uuid, heroUuid, pos = 0 }, { player }) {
    const hero = ownHero(player, heroUuid);
    if (!isSlotOpen(pos, challengeInfo(player).sectionId ?? 0, rows)) refuse(ErrorCode.NotReached);
    return changeRunes(player, (runes) => {
      const rune = pieceOf(runes, uuid);
      if (rune.heroUuid || row(RuneLO, rune.code).type !== typeOfSlot(pos)) refuse(ErrorCode.BadRequest);
      const formerRune = runes.find((worn) => worn.heroUuid === hero.uuid && worn.pos === pos);
      const wornRune = { ...rune, uuid: randomUUID(), num: 1, heroUuid: hero.uuid, pos };
      rune.num--;
      runes.push(wornRune);
      return [rune, wornRune, ...(formerRune ? takeOff(runes, formerRune) : [])];
    });
  },

  PutDownRune: ({ uuids = [] }, { player }) =>
    changeRunes(player, (runes) =>
      [...uuids].flatMap((uuid) => {
        const rune = pieceOf(runes, uuid);
        return rune.heroUuid && rune.num ? takeOff(runes, rune) : refuse(ErrorCode.BadRequest);
      }),
    ),

  CombineRune({ code = 0, costs = [], chosenAttr }, { player }) {
    const recipe = row(RuneCombineLO, code);
    const [_id, ...chosen] = recipe.attrs?.find(([id]) => id === chosenAttr) ?? refuse(ErrorCode.BadRequest);
    const ingredients = recipe.costsRune ?? [];
    const uuids = [...costs];
    const usedNums = new Map<string, number>();
    for (const uuid of uuids) usedNums.set(uuid, (usedNums.get(uuid) ?? 0) + 1);
    const heldRunes = heldPieces(player, "runes");
    if (uuids.length !== ingredients.length) refuse(ErrorCode.BadRequest);
    if (!uuids.every((uuid, index) => fits(pieceOf(heldRunes, uuid), ingredients[index]!))) refuse(ErrorCode.BadRequest);
    if ([...usedNums].some(([uuid, num]) => pieceOf(heldRunes, uuid).num < num)) refuse(ErrorCode.LackItem);

    const { clientCost } = settle(player, recipe.costs);
    const { runeList } = changeRunes(player, (runes) => {
      for (const [uuid, num] of usedNums) pieceOf(runes, uuid).num -= num;
      return [addRunes(runes, code, 1, chosen)];
    });
    return {
      clientCost: { ...clientCost, runes: Array.from(usedNums, ([uuid, num]) => ({ uuid, num })) },
      clientReward: { runes: runeList.map((rune) => ({ ...rune, num: 1 })) },
    };
  },
}, { locks: { CombineRune: Feature.RuneCombine } });
