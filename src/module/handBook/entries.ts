import { AvatarLO, HeroDermaLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { entryState, type HandBookEntry, sortEntries } from "../common/HandBookItemState";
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
    const own = heroes.getHeroBySubType(subType);
    const waiting = own && heroes.checkOneHeroCanReceivePointCode(code);
    const shown = (!isVoidHero && (waiting ?? own?.code)) || code;
    const isDue = !!waiting || heroes.checkHandBookTransformReward(subType) > 0;
    const isFirst = !!waiting && heroes.checkOneHeroIsFirstGetPoint(shown);
    const handBookState = entryState({ isOwned: !!own, isClaimable: isDue, isFirst });
    return { code: shown, subType, get: !!own, type: Entity.EEntityTypeHero, color, handBookState };
  }));
}

export function toyEntries(): HandBookEntry[] {
  const toys = HeroArtifactModule.Ins;
  const type = Entity.EEntityTypeHeroArtifact;
  return sortEntries(toys.heroArtifactBookConfig.filter(({ code }) => isObtainable(type, code)).map(({ code, subType, color }) => {
    const get = toys.checkOneToyHasGetBySubType(subType);
    const waiting = toys.checkOneArtifactCanReceivePointCode(code);
    const handBookState = entryState({ isOwned: get, isClaimable: !!waiting, isFirst: toys.checkOneArtifactIsFirstGetPoint(subType) });
    return { code: waiting ?? toys.findOneToyHasRewardMaxStarBysubType(subType) ?? code, subType, get, type, color, handBookState };
  }));
}

const skinEntry = (type: Entity, code: number, get: boolean, isClaimed: boolean, subType = 0): HandBookEntry => ({
  type, code, subType, get, color: AvatarLO.get(code)?.dermaColor ?? 0,
  handBookState: entryState({ isOwned: get, isClaimable: !isClaimed, isFirst: true }),
});

/** The skins of heroes. */
export function skinEntries(): HandBookEntry[] {
  const skins = HeroDermaModule.Ins;
  return sortEntries(HeroDermaLO.rows.map(({ code, subType }) =>
    skinEntry(Entity.EEntityTypeDerma, code, !!skins.checkHasGetSkin(code), skins.checkSkinHasReceive(code), subType)));
}

export function trainerSkinEntries(): HandBookEntry[] {
  const skins = SummonerSkinModule.Ins;
  return sortEntries(SummonerDermaLO.rows.map(({ code }) =>
    skinEntry(Entity.EEntityTypeSummonerDerma, code, skins.checkSkinHasGet(code), skins.checkSkinHasReceive(code))));
}
