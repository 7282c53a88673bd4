import { BaseItem } from "@/component/ui/item/BaseItem";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { HeroEquipModule } from "../heroEquip/HeroEquipModule";
import { WORN_GEAR_DOT } from "../notice/NoticeImg";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import { ToyDetailView } from "./ToyDetailView";
import { ToySelectView } from "./ToySelectView";

/** `heroUuid` for one of the player's heroes, `toyInfo` for another player's hero, or for a numbered team. */
export interface ToySlotData {
  heroUuid?: string;
  toyInfo?: Toy;
  otherPlayerHeroCode?: number;
  /** Replaces the usual action of a tap. */
  choose?(): void;
}

/** Slot for a hero's toy. A tap opens the toy, or the choice of one. */
@RefClass
export class ToySlot extends bind(BaseComponent<ToySlotData>, { artifactItem: BaseItem, emptyArtifactItem: Node, plus: Node }) {
  override onEnable(): void {
    this.onPress(this, this.onTap);
    this.listen(HeroArtifactModule.Ins, [Event.ArtifactListUpdate, Event.ShowToyBaptizeUnlockRedUpdate], () => this.setData(this.data));
  }

  private get toy(): Toy | undefined {
    const { heroUuid, toyInfo } = this.data;
    return heroUuid ? HeroArtifactModule.Ins.getHeroArtifact(heroUuid) : toyInfo;
  }

  override setData(data: ToySlotData): void {
    super.setData(data);
    const { toy } = this;
    const { artifactItem, emptyArtifactItem, plus } = this.ui;
    artifactItem.node.active = !!toy;
    emptyArtifactItem.active = !toy;
    artifactItem.isShowNumLabel = false;
    artifactItem.loader = toy ? HeroArtifactDataLoader.of(toy) : null;
    const { heroUuid = "", choose } = data;
    plus.active = !!(heroUuid || choose);
    this.getComponent(GameButton)!.enabled = plus.active || !!toy;
    NoticeMgr.Ins.setNoticeImg(this.node, !!heroUuid && HeroEquipModule.Ins.canImproveToy(heroUuid), toy && WORN_GEAR_DOT);
  }

  private onTap(): void {
    const { toy: toyInfo, data: { heroUuid, otherPlayerHeroCode, choose } } = this;
    if (choose) choose();
    else if (toyInfo) {
      const detail = { toyInfo, heroUUid: heroUuid, otherPlayerHeroCode, isShowUpStar: !!heroUuid, isNotShowBaptize: !heroUuid };
      openScreen(ToyDetailView, detail);
    } else if (heroUuid && UnlockMgr.Ins.checkPass(Feature.HeroArtifact, true).allow) {
      openScreen(ToySelectView, { heroUuid });
    }
  }
}
