import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { openScreen } from "../common/openScreen";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { NoticeType } from "../notice/NoticeType";
import { HeroArtifactEventType, HeroArtifactModule } from "./HeroArtifactModule";

bagSelecter({
  type: BAG_ITEM_TYPE.ARTIFACT,
  desc: "玩具",
  icon: "tab/common_btn_wanju",
  getAllInfo: () => HeroArtifactModule.Ins.artifactList.map(HeroArtifactDataLoader.of).sort((a, b) => b.color - a.color || b.code - a.code),
  notice: NoticeType.bagToyRedpoint,
  isDue: (info) => info instanceof HeroArtifactDataLoader && HeroArtifactModule.Ins.canImproveToy(info.originData ?? {}),
  listChanges: () => [
    [HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactListUpdate, ([find], uuid) => find(uuid)?.uuid],
    // Only the red dots have changed.
    [HeroArtifactModule.Ins, HeroArtifactEventType.ShowToyBaptizeUnlockRedUpdate],
  ],
  useText: () => "查看详情",
  onUseBtnClick: (info) =>
    openScreen("ToyDetailView", { toyInfo: (info as HeroArtifactDataLoader).originData, isShowUpStar: true }),
});
