import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { addRewardPresenter } from "../common/ShownRewards";
import { HeroModule } from "./HeroModule";

addRewardPresenter(Entity.EEntityTypeHero, ({ code }) => {
  if (HeroModule.Ins.containsHeroInHistroy(code)) return undefined;
  // Preloads the view, as the pop-up takes a while to reach the hero.
  UIMgr.Ins.preload("HeroGetView");
  return () => UIMgr.Ins.open("HeroGetView", UILayerType.View, { code }).name;
});
