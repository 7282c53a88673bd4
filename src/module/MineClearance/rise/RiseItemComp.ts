import { BaseItem } from "@/component/ui/item/BaseItem";
import { NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";

export interface RiseItem {
  hero: Hero;
  clickFunc(uuid: string, tick: GameSprite, headstone: GameSprite): void;
}

/** A fallen hero, chosen or not. */
@RefClass
export class RiseItemComp extends bind(BaseComponent<RiseItem>, { baseItemNode: BaseItem, onPos: GameSprite, stage: GameSprite }) {
  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchEnd, () => this.data.clickFunc(this.data.hero.uuid ?? "", this.ui.onPos, this.ui.stage));
  }

  override setData(data: RiseItem): void {
    super.setData(data);
    const { hero } = data;
    const { baseItemNode, onPos, stage } = this.ui;
    baseItemNode.isShowNumLabel = false;
    baseItemNode.isShowNameLabel = true;
    baseItemNode.data = { type: Entity.EEntityTypeHero, code: hero.code ?? 0, originData: hero };
    onPos.node.active = false;
    stage.node.active = true;
  }
}
