import { AvatarLO } from "@/config/hero";
import { StorySubLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";

/** How a role of a story looks and what it's called: the player is 0, others go by the code of their appearance. */
export function roleLook(role: number): { name: string; source: string; scale: number } {
  const row = AvatarLO.get(role);
  const model = role ? (row?.model ?? "") : SummonerUtils.getSummonerModel();
  return {
    name: role ? (row?.name ?? "") : (PlayerModule.Ins.playerInfo?.name ?? ""),
    source: ResPathUtils.getSkeletonPath(model),
    scale: (row?.size ?? 62) / 100,
  };
}

/** What a line says; "{player}" is the player's name. */
export const lineOf = (line: number): string =>
  (StorySubLO.get(line)?.content ?? "").replaceAll("{player}", PlayerModule.Ins.playerInfo?.name ?? "");
