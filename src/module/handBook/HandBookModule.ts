import { HeroStarHandbookLO } from "@/config/hero";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { handbookScore } from "@/rules/handbook";
import { ownRows } from "@/rules/rows";
import { isDue } from "../common/HandBookItemState";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { MagicalModule } from "../magical/MagicalModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { skinEntries, toyEntries, trainerSkinEntries } from "./entries";

const {
  handBookEntryRedpoint, handBookRewardRedpoint, handBookHero, handBookArtifact, handBookSkin, handBookSkin_Hero, handBookSkin_Summoner,
  handBookMagic,
} = NoticeType;

/** The handbook's score, and the rewards for it. */
@MVCRegister
export class HandBookModule extends BaseModule {
  static get Ins(): HandBookModule {
    return ins(HandBookModule);
  }

  override onEnterGame(): void {
    const notices = NoticeMgr.Ins;
    notices.registerCB(handBookRewardRedpoint, () => this.canClaimTier);
    notices.registerCB(handBookArtifact, () => toyEntries().some(isDue));
    notices.registerCB(handBookSkin_Hero, () => skinEntries().some(isDue));
    notices.registerCB(handBookSkin_Summoner, () => trainerSkinEntries().some(isDue));
    notices.setChildType(handBookSkin, [handBookSkin_Hero, handBookSkin_Summoner]);
    notices.setChildType(handBookEntryRedpoint, [handBookRewardRedpoint, handBookHero, handBookArtifact, handBookSkin, handBookMagic]);
    notices.setChildType(NoticeType.HeroMenu, handBookEntryRedpoint);
  }

  get score(): number {
    const { starReceivedList, transformReceivedMap } = HeroModule.Ins.getCommonInfo() ?? {};
    const milestones = [...(transformReceivedMap ?? [])].map(([subType, { transformList = [] }]) => [subType, [...transformList]] as const);
    const treasures = Array.from(MagicalModule.Ins.getHandBookList(), ([code, { points }]) => [code, [...(points ?? [])]] as const);
    return handbookScore({ heroes: starReceivedList ?? [], milestones, toys: HeroArtifactModule.Ins.claimedToys, treasures }, ownRows);
  }

  get tiers(): HeroStarHandbookLO[] {
    return HeroStarHandbookLO.rows;
  }

  isClaimed({ id }: HeroStarHandbookLO): boolean {
    return !!HeroModule.Ins.getCommonInfo()?.rewardReceivedList?.contains(id);
  }

  /** The first tier whose reward hasn't been claimed. */
  get nextTier(): HeroStarHandbookLO | undefined {
    return this.tiers.find((tier) => !this.isClaimed(tier));
  }

  get canClaimTier(): boolean {
    return this.score >= (this.nextTier?.score ?? Infinity);
  }
}
