import { RuneCombineLO, RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { CHOSEN_FROM, replacement } from "@/rules/activity/replacement";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { heldPieces, pieceOf } from "../hero/pieces";
import { addRunes, changeRunes } from "../holdings/rune";
import { settle } from "../settle";
import { row } from "../tables";

interface Asked {
  uuid: string;
  code: number;
  chosenAttr: number;
}

export default operations(replacement)({
  operate({ player, config: { cost } }, { replacementInfo }) {
    const [asked] = (Array.isArray(replacementInfo) ? replacementInfo : []) as (Asked | null)[];
    const { uuid = "", code = 0, chosenAttr } = asked ?? {};
    const rune = pieceOf(heldPieces(player, "runes"), uuid);
    const { level } = row(RuneLO, code);
    if (rune.heroUuid || !rune.num || rune.code === code || row(RuneLO, rune.code).level !== level) refuse(ErrorCode.BadRequest);
    const attrOf = (): Attribute => {
      const [, type, value] = row(RuneCombineLO, code).attrs?.find(([id]) => id === chosenAttr) ?? refuse(ErrorCode.BadRequest);
      return [type, value];
    };
    const chosen = level < CHOSEN_FROM ? rune.chosen : attrOf();
    const { clientCost } = settle(player, cost);
    const { runeList } = changeRunes(player, (held) => {
      pieceOf(held, uuid).num--;
      return [addRunes(held, code, 1, chosen)];
    });
    return {
      clientCost: { ...clientCost, runes: [{ uuid, num: 1 }] },
      clientReward: { runes: runeList.map((one) => ({ ...one, num: 1 })) },
    };
  },
});
