import { MagicalLO } from "@/config/equip";
import { AvatarLO, HeroLO } from "@/config/hero";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { HeroDermaProxy } from "@/proxy/proxy/HeroDermaProxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { SummonerDermaProxy } from "@/proxy/proxy/SummonerDermaProxy";
import { milestonesOf } from "@/rules/handbook";
import { ownRows } from "@/rules/rows";
import { STAR_QUALITY } from "@/rules/treasures";
import { type HandBookEntry, HandBookItemState as State, isDue } from "../common/HandBookItemState";
import { requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { ToyDetailView } from "../heroArtifact/ToyDetailView";
import { MagicalModule } from "../magical/MagicalModule";
import { HandBookHeroDetailView } from "./HandBookHeroDetailView";
import { HandBookMagicalDetailView } from "./HandBookMagicalDetailView";
import { HandBookSkinDetailView } from "./HandBookSkinDetailView";
import type { HandBookStars } from "./HandBookStarComp";
import { HandBookSummonerSkinDetailView } from "./HandBookSummonerSkinDetailView";

/** Content of an entry's cell, and the actions of its taps. */
export interface Face {
  portrait: string;
  name: string;
  /** The frame's colour. */
  color: number;
  starPoint?: number;
  profession?: string;
  stars?: HandBookStars;
  claim(): SentRequest;
  open(): void;
}

/** Heroes transformed this far have a frame of this colour. */
const LEGEND = { color: 7, transformLevel: 30 };
/** Levels in each section of a transformation. */
const SECTION_LEVELS = 6;

function heroFace({ code, subType, handBookState }: HandBookEntry): Face {
  const heroes = HeroModule.Ins;
  const row = HeroLO.get(code)!;
  const { avatarCode, initStar, profession, color, isVoidHero } = row;
  const avatar = AvatarLO.get(avatarCode);
  // Level of the transformation whose points are due, or 0. Those of stars come first.
  const milestone = heroes.checkHeroHasPoint(code) ? 0 : heroes.checkHandBookTransformReward(subType);
  const { starPoint } = milestonesOf(subType, ownRows).find((reward) => reward.transformLevel === milestone) ?? row;
  const transformLevel = heroes.getHeroMaxTransformLevelBySubtype(subType);
  const isCanUpStar = handBookState === State.hasRedPointAndActiced;
  const stars = (): HandBookStars => {
    if (milestone) return { starLevel: Math.floor(milestone / SECTION_LEVELS) - 1, isTransform: true, isCanUpStar };
    if (!transformLevel || isCanUpStar) return { starLevel: initStar - Number(isCanUpStar), isCanUpStar };
    return { starLevel: Math.floor(heroes.getHeroTransformMaxGotLevel(subType) / SECTION_LEVELS), isTransform: true };
  };
  return {
    portrait: avatar?.avatarFull ?? "",
    name: avatar?.name ?? "",
    color: transformLevel >= LEGEND.transformLevel ? LEGEND.color : color,
    starPoint,
    profession: PROFESSION_CONFIG[profession as Profession].handBookIcon,
    stars: isVoidHero ? undefined : stars(),
    claim: () => HeroProxy.Ins.GetHeroStarHandBookPointRequest({ code, transformLevel: milestone }),
    open: () => openScreen(HandBookHeroDetailView, { code }),
  };
}

function toyFace({ code, handBookState }: HandBookEntry): Face {
  const { icon, name, color, starPoint, sectionLevel } = HeroArtifactLO.get(code)!;
  const isCanUpStar = handBookState === State.hasRedPointAndActiced;
  return {
    portrait: icon,
    name,
    color,
    starPoint,
    stars: { starLevel: sectionLevel - Number(isCanUpStar), isCanUpStar },
    claim: () => HeroArtifactProxy.Ins.GetHeroArtifactStarPointRequest({ code }),
    open: () => openScreen(ToyDetailView, { isHandBook: true, toyCode: code }),
  };
}

function treasureFace(entry: HandBookEntry): Face {
  const { code, color, handBookState } = entry;
  const { icon, name, starPoint } = MagicalLO.get(code)!;
  const [claimableStar, claimedStar] = MagicalModule.Ins.checkMagicHasCanReceive(code);
  const isCanUpStar = handBookState === State.hasRedPointAndActiced && claimableStar > 0;
  const starLevel = isDue(entry) ? claimableStar - Number(isCanUpStar) : claimedStar;
  return {
    portrait: icon,
    name,
    color,
    starPoint,
    stars: color >= STAR_QUALITY ? { starLevel, isCanUpStar } : undefined,
    claim: () => MagicalProxy.Ins.ActivateMagicalHandbookRequest({ code, starLevel: claimableStar }),
    open: () => openScreen(HandBookMagicalDetailView, { magicalCode: code }),
  };
}

type SkinView = typeof HandBookSkinDetailView | typeof HandBookSummonerSkinDetailView;

function skinFace({ code, color }: HandBookEntry, view: SkinView, claim: () => SentRequest): Face {
  const avatar = AvatarLO.get(code);
  return {
    portrait: avatar?.avatarFull ?? "",
    name: avatar?.name ?? "",
    color,
    claim,
    open: () => openScreen(view, { skinCode: code }),
  };
}

const heroSkinFace = (entry: HandBookEntry): Face =>
  skinFace(entry, HandBookSkinDetailView, () => HeroDermaProxy.Ins.HeroDermaHandbookActivateRequest({ code: entry.code }));

const trainerSkinFace = (entry: HandBookEntry): Face =>
  skinFace(entry, HandBookSummonerSkinDetailView, () => {
    return SummonerDermaProxy.Ins.ActivateSummonerDermaHandbookRequest({ code: entry.code });
  });

const faces: Partial<Record<Entity, (entry: HandBookEntry) => Face>> = {
  [Entity.EEntityTypeHero]: heroFace,
  [Entity.EEntityTypeHeroArtifact]: toyFace,
  [Entity.EEntityTypeMagical]: treasureFace,
  [Entity.EEntityTypeDerma]: heroSkinFace,
  [Entity.EEntityTypeSummonerDerma]: trainerSkinFace,
};

export function faceOf(entry: HandBookEntry): Face {
  const { type, code } = entry;
  const face = faces[type]!(entry);
  const claim = (): SentRequest => requestOnce(`handbook ${type} ${code}`, face.claim);
  return { ...face, portrait: face.portrait && ResPathUtils.getShuzhiPath(face.portrait), claim };
}
