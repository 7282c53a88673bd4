import { BaseItem } from "@/component/ui/item/BaseItem";
import { LongClickTipsComponent } from "@/component/ui/LongClickTipsComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { HeroEntry } from "../formationSelecter/IFormationSelecter";
import { HeroDataLoader } from "../HeroEntity";
import { HeroUtils } from "../HeroUtils";

export interface FormationCell {
  /** The hero, with its record in this team. */
  hero: HeroEntry & { originData?: Hero_GameDef_S2C };
  /** Without it, taps are ignored. */
  onSelect?(cell: FormationCell): void;
  onLongClick?(uuid: string): void;
  needLongClickTips?(uuid: string): boolean;
  /** Position in the team, or 0. */
  formationPos: number;
}

/** A hero to put on a team, or to take off it. */
@RefClass
export class HeroFormationViewHeroItemComponent extends bind(BaseComponent<FormationCell>, {
  baseItemNode: BaseItem,
  heroName: GameLabel,
  onPosImg: Node,
}) {
  /** Whether the touch was a long press, which isn't a tap. */
  private wasLongPress = false;

  override onEnable(): void {
    const button = this.getComponent(GameButton)!;
    this.listen(button, BtnEventType.OnTouchStart, () => {
      this.wasLongPress = false;
    });
    this.onPress(button, () => {
      if (!this.wasLongPress) this.data.onSelect?.(this.data);
    });
  }

  override setData(cell: FormationCell): void {
    super.setData(cell);
    const { hero, formationPos, onSelect, onLongClick, needLongClickTips } = cell;
    // Otherwise it would still look and sound like a button.
    this.getComponent(GameButton)!.enabled = !!onSelect;
    const { baseItemNode, heroName, onPosImg } = this.ui;
    const loader = new HeroDataLoader(hero);
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    heroName.string = loader.name + HeroUtils.getHeroNameSuffix(loader.originData);
    onPosImg.active = formationPos > 0;
    const press = this.getComponent(LongClickTipsComponent)!;
    press.enabled = !!onLongClick && needLongClickTips?.(hero.uuid) !== false;
    press.onLongClick = () => {
      this.wasLongPress = true;
      onLongClick?.(hero.uuid);
    };
  }

  touchStop(): void {
    this.getComponent(LongClickTipsComponent)!.touchStop();
  }
}
