import { AvatarLO, HeroDermaLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { entryState, type HandBookEntry, type HandBookItemState, sortEntries } from "../common/HandBookItemState";
import { isHeroObtainable, isObtainable } from "../common/obtainable";
import { HeroModule } from "../hero/HeroModule";
import { HeroDermaModule } from "../hero_derma/HeroDermaModule";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";

/** Returns the heroes of a profession (0 for all), each at the lowest star that can be claimed, or else at its own. */
export function heroEntries(profession = 0): HandBookEntry[] {
  const heroes = HeroModule.Ins;
  const rows = heroes.getHandBookAllConfig().filter((row) => isHeroObtainable(row.code) && (!profession || row.profession === profession));
  return sortEntries(rows.map(({ code, subType, color, isVoidHero }) => {
    const hero = heroes.getHeroBySubType(subType);
    const claimableCode = hero && heroes.checkOneHeroCanReceivePointCode(code);
    // Of void heroes, only the first form counts.
    const shownCode = isVoidHero ? code : (claimableCode ?? hero?.code ?? code);
    const isClaimable = !!claimableCode || heroes.checkHandBookTransformReward(subType) > 0;
    const isFirst = !!claimableCode && heroes.checkOneHeroIsFirstGetPoint(shownCode);
    const handBookState = entryState({ isOwned: !!hero, isClaimable, isFirst });
    return { code: shownCode, subType, get: !!hero, type: Entity.EEntityTypeHero, color, handBookState };
  }));
}

export function toyEntries(): HandBookEntry[] {
  const toys = HeroArtifactModule.Ins;
  const type = Entity.EEntityTypeHeroArtifact;
  const rows = toys.heroArtifactBookConfig.filter(({ code }) => isObtainable(type, code));
  return sortEntries(rows.map(({ code, subType, color }) => {
    const get = toys.checkOneToyHasGetBySubType(subType);
    const claimableCode = toys.checkOneArtifactCanReceivePointCode(code);
    const shownCode = claimableCode ?? toys.findOneToyHasRewardMaxStarBysubType(subType) ?? code;
    const isFirst = toys.checkOneArtifactIsFirstGetPoint(subType);
    const handBookState = entryState({ isOwned: get, isClaimable: !!claimableCode, isFirst });
    return { code: shownCode, subType, get, type, color, handBookState };
  }));
}

/** The skins of heroes. */
export function skinEntries(): HandBookEntry[] {
  const skins = HeroDermaModule.Ins;
  return sortEntries(HeroDermaLO.rows.map(({ code, subType }) => {
    const get = !!skins.checkHasGetSkin(code);
    const handBookState = skinState(get, skins.checkSkinHasReceive(code));
    return { type: Entity.EEntityTypeDerma, code, subType, get, color: skinColor(code), handBookState };
  }));
}

export function trainerSkinEntries(): HandBookEntry[] {
  const skins = SummonerSkinModule.Ins;
  return sortEntries(SummonerDermaLO.rows.map(({ code }) => {
    const get = skins.checkSkinHasGet(code);
    const handBookState = skinState(get, skins.checkSkinHasReceive(code));
    return { type: Entity.EEntityTypeSummonerDerma, code, subType: 0, get, color: skinColor(code), handBookState };
  }));
}

const skinColor = (code: number): number => AvatarLO.get(code)?.dermaColor ?? 0;

/** A skin can be claimed only once. */
const skinState = (isOwned: boolean, isClaimed: boolean): HandBookItemState =>
  entryState({ isOwned, isClaimable: !isClaimed, isFirst: true });
