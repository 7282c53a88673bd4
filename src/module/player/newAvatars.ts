import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { HeroModule } from "../hero/HeroModule";
import { HeroDermaModule, HeroDermaModuleEventType } from "../hero_derma/HeroDermaModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";

const { HANGUP_PLAYER, PLAYER_AVATAR, PLAYER_AVATAR_HERO, PLAYER_AVATAR_HEROSKIN, PLAYER_AVATAR_SUMMONERSKIN } = NoticeType;

/** Kinds of avatars: their red dot, the cache key for those already seen, and those that can be used now. */
const SOURCES: readonly (readonly [key: number, cache: string, usable: () => string])[] = [
  [PLAYER_AVATAR_HERO, "PlayerAvatarHeroHash", () => HeroModule.Ins.curAvatarHash],
  [PLAYER_AVATAR_HEROSKIN, "PlayerAvatarHeroSkinHash", () => HeroDermaModule.Ins.curAvatarHash],
  [PLAYER_AVATAR_SUMMONERSKIN, "PlayerAvatarSummonerHash", () => SummonerSkinModule.Ins.curAvatarHash],
];

/** Shows red dots for new avatars until the player has looked at them. On a new device, existing ones count as seen. */
export function watchAvatars(): void {
  const isNew = (cache: string, now: string): boolean => {
    const seen = UserCacheMgr.Ins.getBaseTypeData(cache);
    if (seen === null && now) UserCacheMgr.Ins.saveBaseTypeData(cache, now);
    return seen !== null && seen !== now;
  };
  for (const [key, cache, usable] of SOURCES) {
    NoticeMgr.Ins.registerCB(key, () => isNew(cache, usable()));
    for (const parent of [HANGUP_PLAYER, PLAYER_AVATAR]) NoticeMgr.Ins.setChildType(parent, key);
  }
  NoticeMgr.Ins.updateOn(PLAYER_AVATAR_HEROSKIN, HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate);
  NoticeMgr.Ins.updateOn(PLAYER_AVATAR_SUMMONERSKIN, SummonerSkinModule.Ins, SummonerModuleEventType.SummonerSkinActive);
}

export function markAvatarsSeen(): void {
  for (const [key, cache, usable] of SOURCES) {
    UserCacheMgr.Ins.saveBaseTypeData(cache, usable());
    NoticeMgr.Ins.updateNotice(key);
  }
}
