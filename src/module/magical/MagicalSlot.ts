import { BaseItem } from "@/component/ui/item/BaseItem";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { WORN_GEAR_DOT } from "../notice/NoticeImg";
import { NoticeMgr } from "../notice/NoticeMgr";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalDetailPanel } from "./MagicalDetailPanel";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { MagicalSelectPanel } from "./MagicalSelectPanel";

/** `heroUuid` for one of the player's heroes, `magicalInfo` for another player's hero, or for a numbered team. */
export interface MagicalSlotData {
  heroUuid?: string;
  magicalInfo?: Magical;
  /** Replaces the default action of a tap. */
  choose?(): void;
}

/** The place of a hero's treasure: a tap shows it, or offers treasures to put there. */
@RefClass
export class MagicalSlot extends bind(BaseComponent<MagicalSlotData>, { magicalItem: BaseItem, emptyMagicalItem: Node, plus: Node }) {
  override onEnable(): void {
    this.onPress(this, this.onTap);
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, () => this.setData(this.data));
  }

  private get treasure(): Magical | undefined {
    const { heroUuid, magicalInfo } = this.data;
    return heroUuid ? MagicalModule.Ins.getHeroMagical(heroUuid) : magicalInfo;
  }

  override setData(data: MagicalSlotData): void {
    super.setData(data);
    if (!data) return;
    const { treasure } = this;
    const { magicalItem, emptyMagicalItem, plus } = this.ui;
    const { heroUuid, choose } = data;
    plus.active = !!(heroUuid || choose);
    this.getComponent(GameButton)!.enabled = plus.active || !!treasure;
    magicalItem.node.active = !!treasure;
    emptyMagicalItem.active = !treasure;
    magicalItem.isShowNumLabel = false;
    magicalItem.loader = treasure ? MagicalDataLoader.of(treasure) : null;
    NoticeMgr.Ins.setNoticeImg(this.node, !!heroUuid && MagicalModule.Ins.canImproveTreasure(heroUuid), treasure && WORN_GEAR_DOT);
  }

  private onTap(): void {
    const { treasure, data: { heroUuid, choose } } = this;
    if (choose) return choose();
    if (treasure) {
      const detail = heroUuid ? { myMagicalUuid: treasure.uuid, heroUuid } : { magicalInfo: treasure, notShowOperateBtn: true };
      return openScreen(MagicalDetailPanel, detail);
    }
    if (heroUuid && UnlockMgr.Ins.checkPass(Feature.Magical, true).allow) openScreen(MagicalSelectPanel, { heroUuid });
  }
}
