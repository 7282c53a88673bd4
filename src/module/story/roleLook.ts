import { AvatarLO } from "@/config/hero";
import { StorySubLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";

/** Size in percent of models without a row, such as the player's. */
const DEFAULT_SIZE = 62;

/** Returns the name and the model of a role: 0 is the player, others are codes of their appearance. */
export function roleLook(role: number): { name: string; source: string; scale: number } {
  const row = AvatarLO.get(role);
  const model = role ? (row?.model ?? "") : SummonerUtils.getSummonerModel();
  return {
    name: role ? (row?.name ?? "") : (PlayerModule.Ins.playerInfo?.name ?? ""),
    source: ResPathUtils.getSkeletonPath(model),
    scale: (row?.size ?? DEFAULT_SIZE) / 100,
  };
}

/** A line's text; "{player}" is the player's name. */
export const lineOf = (line: number): string =>
  (StorySubLO.get(line)?.content ?? "").replaceAll("{player}", PlayerModule.Ins.playerInfo?.name ?? "");
