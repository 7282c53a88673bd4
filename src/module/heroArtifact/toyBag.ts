import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { HeroArtifactLoader } from "./HeroArtifactEntity";
import { HeroArtifactModule } from "./HeroArtifactModule";

bagSelecter({
  type: BAG_ITEM_TYPE.ARTIFACT,
  desc: "玩具",
  icon: "tab/common_btn_wanju",
  getAllInfo: () =>
    HeroArtifactModule.Ins.artifactList
      .map((toy) => new HeroArtifactLoader({ type: Entity.EEntityTypeHeroArtifact, code: toy.code ?? 0, num: toy.num, uuid: toy.uuid }))
      .sort((a, b) => b.color - a.color || b.code - a.code),
});
