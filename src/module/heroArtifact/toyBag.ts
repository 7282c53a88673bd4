import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { openScreen } from "../common/openScreen";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { resetToy, rolledToy } from "./followedToys";
import { NoticeType } from "../notice/NoticeType";
import { HeroArtifactEventType, HeroArtifactModule } from "./HeroArtifactModule";

bagSelecter({
  type: BAG_ITEM_TYPE.ARTIFACT,
  desc: "玩具",
  icon: "tab/common_btn_wanju",
  getAllInfo: () => HeroArtifactModule.Ins.artifactList.map(HeroArtifactDataLoader.of).sort((a, b) => b.color - a.color || b.code - a.code),
  notice: NoticeType.bagToyRedpoint,
  isDue: (info) => info instanceof HeroArtifactDataLoader && HeroArtifactModule.Ins.canImproveToy(info.originData ?? {}),
  listChange: () => [HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactListUpdate],
  recordChanges: () => [
    // Only the red dots have changed.
    [HeroArtifactModule.Ins, HeroArtifactEventType.ShowToyBaptizeUnlockRedUpdate, () => undefined],
    [HeroArtifactModule.Ins, HeroArtifactEventType.ToyUpStar, ([{ uuid }]) => uuid],
    [HeroArtifactModule.Ins, HeroArtifactEventType.HeroArtifactBaptizeRResponse, ([reply]) => rolledToy(reply.heroArtifactList)?.uuid],
    [HeroArtifactModule.Ins, HeroArtifactEventType.HeroArtifactBaptizeExchangeRResponse, ([, uuid]) => uuid],
    [HeroArtifactModule.Ins, HeroArtifactEventType.HeroArtifactBaptizeResetRResponse, ([reply]) => resetToy(reply.heroArtifactList)?.uuid],
  ],
  useText: () => "查看详情",
  onUseBtnClick: (info) =>
    openScreen("ToyDetailView", { toyInfo: (info as HeroArtifactDataLoader).originData, isShowUpStar: true }),
});
