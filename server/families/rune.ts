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
function fits({ code, heroUuid }: Rune, [kind, [first, second]]: RuneCost): boolean {
  if (heroUuid) return false;
  const { type, level } = row(RuneLO, code);
  if ((kind as CostType) === CostType.TypeLevel) return type === first && level === second;
  return (first as Entity) === Entity.EEntityTypeRune && code === second;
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
      const before = runes.find((one) => one.heroUuid === hero.uuid && one.pos === pos);
      const worn = { ...rune, uuid: randomUUID(), num: 1, heroUuid: hero.uuid, pos };
      rune.num--;
      runes.push(worn);
      return [rune, worn, ...(before ? takeOff(runes, before) : [])];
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
    const [, ...chosen] = recipe.attrs?.find(([id]) => id === chosenAttr) ?? refuse(ErrorCode.BadRequest);
    const needs = recipe.costsRune ?? [];
    const uuids = [...costs];
    const used = new Map<string, number>();
    for (const uuid of uuids) used.set(uuid, (used.get(uuid) ?? 0) + 1);
    const runes = heldPieces(player, "runes");
    if (uuids.length !== needs.length || !uuids.every((uuid, i) => fits(pieceOf(runes, uuid), needs[i]!))) refuse(ErrorCode.BadRequest);
    if ([...used].some(([uuid, num]) => pieceOf(runes, uuid).num < num)) refuse(ErrorCode.LackItem);

    const { clientCost } = settle(player, recipe.costs);
    const { runeList } = changeRunes(player, (held) => {
      for (const [uuid, num] of used) pieceOf(held, uuid).num -= num;
      return [addRunes(held, code, 1, chosen)];
    });
    return {
      clientCost: { ...clientCost, runes: Array.from(used, ([uuid, num]) => ({ uuid, num })) },
      clientReward: { runes: runeList.map((rune) => ({ ...rune, num: 1 })) },
    };
  },
}, { locks: { CombineRune: Feature.RuneCombine } });
