import { AvatarLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { ownRows } from "@/rules/rows";
import { trainerSectionCap } from "@/rules/summoner";
import { SummonerModule } from "./SummonerModule";

/** The skin that every trainer begins with. */
export const initialSkin = (): number => SummonerDermaLO.rows.find(({ startDerma }) => startDerma)?.code ?? 0;

/** The look of a skin, by default the worn one. */
const avatarOf = (dermaCode = SummonerModule.Ins.info?.dermaCode): AvatarLO | null => AvatarLO.get(dermaCode || initialSkin());

export const SummonerUtils = {
  /** The model of the worn skin. */
  getSummonerModel: (): string => avatarOf()?.model ?? "",
  getSummonerScale: (): number => (avatarOf()?.size ?? 100) / 100,
  getSummonerModelQuality: (high = true): MODEL_QUALITY => (high ? MODEL_QUALITY.HIGH : MODEL_QUALITY.LOW),

  /** Path of a skin's model; 0 is the initial skin, undefined the worn one. */
  getSummonerSkinPath: (dermaCode?: number): string => ResPathUtils.getSkeletonPath(avatarOf(dermaCode)?.model),

  getSectionMaxLevel: (section: number): number => trainerSectionCap(section, ownRows),
};
