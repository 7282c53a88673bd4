import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { IEntityDataLoader } from "../common/entites/entities";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { bagSelecters } from "./bagSelecters";

/** Returns the hero who wears a rune. Of other things the bag doesn't tell. */
export function wearerOf(info: IEntityDataLoader & { originData?: { heroUuid?: string } }): HeroDataLoader | undefined {
  const hero = info.type === Entity.EEntityTypeRune ? HeroModule.Ins.getHero(info.originData?.heroUuid) : undefined;
  return hero && HeroDataLoader.of(hero);
}

/** A cell of the bag, marked when selected. */
@RefClass
export class BagItem extends bind(BaseComponent<IEntityDataLoader>, { item: BaseItem, chosen: Node, wearer: GameSprite }) {
  private isSelected = false;

  get selected(): boolean {
    return this.isSelected;
  }

  set selected(value: boolean) {
    this.isSelected = this.ui.chosen.active = value;
  }

  override setData(info: IEntityDataLoader): void {
    super.setData(info);
    this.ui.item.loader = info;
    this.ui.wearer.source = wearerOf(info)?.icon ?? "";
    NoticeMgr.Ins.setNoticeImg(this.node, bagSelecters().some(({ isDue }) => isDue?.(info)), { x: 56, y: 56 }, 0.7);
  }
}
