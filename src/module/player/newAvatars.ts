import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { HeroModule } from "../hero/HeroModule";
import { HeroDermaModule } from "../hero_derma/HeroDermaModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";

const { HANGUP_PLAYER, PLAYER_AVATAR, PLAYER_AVATAR_HERO, PLAYER_AVATAR_HEROSKIN, PLAYER_AVATAR_SUMMONERSKIN } = NoticeType;

interface AvatarKind {
  notice: number;
  /** Key of the saved hash of the avatars that the player has looked at. */
  cacheKey: string;
  /** Returns a hash of the avatars that can be used now. */
  currentHash(): string;
}

const KINDS: readonly AvatarKind[] = [
  { notice: PLAYER_AVATAR_HERO, cacheKey: "PlayerAvatarHeroHash", currentHash: () => HeroModule.Ins.curAvatarHash },
  { notice: PLAYER_AVATAR_HEROSKIN, cacheKey: "PlayerAvatarHeroSkinHash", currentHash: () => HeroDermaModule.Ins.curAvatarHash },
  { notice: PLAYER_AVATAR_SUMMONERSKIN, cacheKey: "PlayerAvatarSummonerHash", currentHash: () => SummonerSkinModule.Ins.curAvatarHash },
];

/** Shows red dots for new avatars until the player has looked at them. On a new device, existing ones count as seen. */
export function watchAvatars(): void {
  const hasNewAvatar = ({ cacheKey, currentHash }: AvatarKind): boolean => {
    const savedHash = UserCacheMgr.Ins.getBaseTypeData(cacheKey);
    const hash = currentHash();
    if (savedHash === null && hash) UserCacheMgr.Ins.saveBaseTypeData(cacheKey, hash);
    return savedHash !== null && savedHash !== hash;
  };
  for (const kind of KINDS) {
    NoticeMgr.Ins.registerCB(kind.notice, () => hasNewAvatar(kind));
    for (const parent of [HANGUP_PLAYER, PLAYER_AVATAR]) NoticeMgr.Ins.setChildType(parent, kind.notice);
  }
}

export function markAvatarsSeen(): void {
  for (const { notice, cacheKey, currentHash } of KINDS) {
    UserCacheMgr.Ins.saveBaseTypeData(cacheKey, currentHash());
    NoticeMgr.Ins.updateNotice(notice);
  }
}
