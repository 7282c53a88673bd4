import { RuneCombineLO, RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { ATTR_CHOICE_LEVEL, replacement } from "@/rules/activity/replacement";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { heldPieces, pieceOf } from "../hero/pieces";
import { addRunes, changeRunes } from "../holdings/rune";
import { settle } from "../settle";
import { row } from "../tables";

interface Request {
  uuid: string;
  code: number;
  chosenAttr: number;
}

/** Returns the attribute that the player has chosen for a new rune. */
function attrOf(runeCode: number, attrId: number | undefined): Attribute {
  const attrs = row(RuneCombineLO, runeCode).attrs ?? [];
  const [, type, value] = attrs.find(([id]) => id === attrId) ?? refuse(ErrorCode.BadRequest);
  return [type, value];
}

export default operations(replacement)({
  operate({ player, config: { cost } }, { replacementInfo }) {
    const [request] = (Array.isArray(replacementInfo) ? replacementInfo : []) as (Request | null)[];
    const { uuid = "", code = 0, chosenAttr } = request ?? {};
    const rune = pieceOf(heldPieces(player, "runes"), uuid);
    const { level } = row(RuneLO, code);
    if (rune.heroUuid || !rune.num || rune.code === code || row(RuneLO, rune.code).level !== level) refuse(ErrorCode.BadRequest);
    const chosen = level < ATTR_CHOICE_LEVEL ? rune.chosen : attrOf(code, chosenAttr);
    const { clientCost } = settle(player, cost);
    const { runeList } = changeRunes(player, (held) => {
      pieceOf(held, uuid).num--;
      return [addRunes(held, code, 1, chosen)];
    });
    return {
      clientCost: { ...clientCost, runes: [{ uuid, num: 1 }] },
      clientReward: { runes: runeList.map((newRune) => ({ ...newRune, num: 1 })) },
    };
  },
});
