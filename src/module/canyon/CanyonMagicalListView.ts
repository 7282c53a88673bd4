import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";
import { RewardList } from "../common/entites/RewardList";

const SECONDS_BETWEEN_REWARDS = 0.15;

export interface CanyonMagicalListViewVo {
  list: readonly IEntityData[];
}

interface CanyonMagicalListItemVo {
  rewardInfo: IEntityData;
  /** Seconds until it is revealed. */
  delay: number;
}

/** Reveals the run's rewards one by one. */
@RefClass
export class CanyonMagicalListView extends bind(BasePanel, { list: ListView }) {
  static override readonly demo: CanyonMagicalListViewVo = {
    list: new RewardList([1, 1, 30, 1, 2, 52000, 3, 30000001, 900, 3, 30000002, 80, 3, 30000102, 3, 3, 30000302, 1]).entites.getArray(),
  };

  override skinName = "canyon/prefabs/view/canyon_magical_list_view";
  // A tap anywhere closes it.
  override isBlockInputEvents = false;

  override updateView({ list }: CanyonMagicalListViewVo): void {
    this.ui.list.dataProvider = list.map((rewardInfo, i): CanyonMagicalListItemVo => ({ rewardInfo, delay: i * SECONDS_BETWEEN_REWARDS }));
  }
}

/** Letters in the animations' names for purple, orange, red and dark gold things. All others are green. */
const LETTERS: Readonly<Record<number, string>> = { 4: "z", 5: "c", 6: "h", 8: "h" };
const FADE_SECONDS = 0.3;

@RefClass
export class CanyonMagicalListItem extends bind(BaseComponent<CanyonMagicalListItemVo>, {
  baseItemNode: BaseItem,
  cxEff: GameSpine,
  xhEff: GameSpine,
  jsEff: GameSpine,
}) {
  override onDisable(): void {
    this.unschedule(this.appear);
    stopTweens(this.ui.baseItemNode.node);
  }

  override setData(reward: CanyonMagicalListItemVo): void {
    super.setData(reward);
    const { baseItemNode, cxEff, xhEff, jsEff } = this.ui;
    baseItemNode.isShowLevelLabel = false;
    baseItemNode.data = reward.rewardInfo;
    for (const { node } of [baseItemNode, cxEff, xhEff, jsEff]) node.active = false;
    this.unschedule(this.appear);
    this.scheduleOnce(this.appear, reward.delay);
  }

  /** Plays three light animations in a row, then fades the reward in. */
  private appear(): void {
    const { baseItemNode, cxEff, xhEff, jsEff } = this.ui;
    const letter = LETTERS[baseItemNode.loader?.color ?? 0] ?? "l";
    const play = (effect: GameSpine, { name, loop = false }: { name: string; loop?: boolean }, next: () => void): void => {
      effect.node.active = true;
      effect.source = `canyon/spine/ui_hdxsb_${letter}`;
      effect.setCompleteListener(() => {
        effect.setCompleteListener();
        effect.node.active = false;
        next();
      });
      effect.play(name + letter, loop, true);
    };
    const showReward = (): void => {
      const { node } = baseItemNode;
      node.active = true;
      node.opacity = 0;
      tween(node).to(FADE_SECONDS, { opacity: 255 }).start();
    };
    const playThird = (): void => play(jsEff, { name: "ui_hdxsb3_xs_" }, showReward);
    const playSecond = (): void => play(xhEff, { name: "ui_hdxsb2_xh_", loop: true }, playThird);
    play(cxEff, { name: "ui_hdxsb_cx_" }, playSecond);
  }
}
