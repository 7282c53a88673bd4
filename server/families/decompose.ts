import { RuneLO } from "@/config/equip";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as DecomposeProto from "@/proxy/proto/DecomposeProto";
import type { DecomposeInfo_Decompose_S2C as Info } from "@/proxy/proto/DecomposeProto";
import { mergeAmounts, multiply, toRewards } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { heldPieces, pieceOf } from "../hero/pieces";
import { changeRunes } from "../holdings/rune";
import type { Player } from "../Player";
import { settle } from "../settle";
import { row } from "../tables";

/** Returns how many runes a request names of each stack, and what they give. */
function chosenRunes(player: Player, { type, list = [] }: Fill<Info> = {}): { nums: Map<string, number>; rewards: Triple[] } {
  if ((type as Entity) !== Entity.EEntityTypeRune) refuse(ErrorCode.NotBuilt);
  const nums = new Map<string, number>();
  for (const { uuid = "", num = 0 } of list) nums.set(uuid, (nums.get(uuid) ?? 0) + num);
  const rewards = [...nums].flatMap(([uuid, num]) => {
    const rune = pieceOf(heldPieces(player, "runes"), uuid);
    if (rune.heroUuid || num < 1) refuse(ErrorCode.BadRequest);
    if (num > rune.num) refuse(ErrorCode.LackItem);
    return multiply(row(RuneLO, rune.code).chipReward, num);
  });
  return { nums, rewards: mergeAmounts(rewards) };
}

export default family("Decompose", Feature.Decompose, DecomposeProto, {
  Decompose({ info }, { player }) {
    const { nums, rewards } = chosenRunes(player, info);
    if (!nums.size) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], rewards);
    changeRunes(player, (runes) => {
      for (const [uuid, num] of nums) pieceOf(runes, uuid).num -= num;
      return [];
    });
    return { clientCost: { runes: Array.from(nums, ([uuid, num]) => ({ uuid, num })) }, clientReward };
  },

  DecomposePreview: ({ info }, { player }) => ({ rewards: toRewards(chosenRunes(player, info).rewards) }),
});
