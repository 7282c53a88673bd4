import { BaseItem } from "@/component/ui/item/BaseItem";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { ItemDataLoader } from "../../bag/ItemEntity";
import { HeroDataLoader } from "../HeroEntity";
import { hasNewSkin } from "../heroMarks";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";

/** An owned hero, or chips of one that isn't owned yet. */
export interface HeroCell {
  heroInfo?: Hero_GameDef_S2C;
  heroList?: readonly Hero_GameDef_S2C[];
  showRed?: boolean;
  /** Whether the hero is in the team on display; by default the main one. */
  isOnPos?: boolean;
  itemDataLoader?: ItemDataLoader;
  onClick(cell: HeroCell): void;
}

/** Whether a hero has a red dot. Outside the team, only a new star counts. */
const hasRedDot = (hero: Hero_GameDef_S2C): boolean => (hero.pos ? HeroModule.Ins.canUpgrade(hero) : HeroModule.Ins.isHeroCanUpStar(hero));

@RefClass
export class HeroBagViewItem extends bind(BaseComponent<HeroCell>, {
  baseItemNode: BaseItem,
  heroName: GameLabel,
  onPosImg: Node,
  compoundImg: Node,
  compoundTxt: GameLabel,
  redNode: Node,
}) {
  override onEnable(): void {
    this.onPress(this, this._onClick);
  }

  override setData(cell: HeroCell): void {
    super.setData(cell);
    const { baseItemNode, heroName, onPosImg, compoundImg, compoundTxt, redNode } = this.ui;
    const { heroInfo: hero, itemDataLoader: chip, showRed, isOnPos = !!hero?.pos } = cell;
    const loader = hero ? HeroDataLoader.of(hero) : chip;
    const canCall = !!chip && chip.hasNum >= chip.compoundNum;
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader ?? null;
    heroName.string = (HeroModule.Ins.getHeroNameFromCode(hero?.code ?? chip?.heroCode ?? 0) ?? "") + HeroUtils.getHeroNameSuffix(hero);
    onPosImg.active = isOnPos;
    compoundImg.active = !!chip;
    compoundTxt.string = chip ? `${chip.hasNum}/${chip.compoundNum}` : "";
    compoundTxt.node.color = canCall ? 0x9df27a : 0xffffff;
    redNode.active = chip ? canCall : !!hero && !!showRed && (hasRedDot(hero) || hasNewSkin(hero));
  }

  _onClick(): void {
    this.data.onClick(this.data);
  }
}
