import { EffectPool } from "@/component/effects/EffectPool";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { Triple } from "@/config/table";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Win } from "@/rules/activity/eggs";
import type { Bubble, Wish } from "@/rules/activity/wishes";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";

const PICTURES = "activity/new_ui/liveStreaming_act/ui/";
/** Centres of the bubbles. */
const PLACES = [[-226, 110], [0, 150], [226, 110], [-118, -150], [118, -150]] as const;
const FLOAT = { depth: 40, seconds: 1.5 };
/** `ratio` counts hundredths of a percent. */
const PER_PERCENT = 100;
/** Animations by the offer's colour, which begins with 1. */
const BURSTS = ["posui_lv", "posui_lv", "posui_lan", "posui_zi", "posui_huang", "posui_hong"];

const iconOf = ([type, code]: Triple): string => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";

function showThing(thing: Triple, icon: GameSprite, label: GameLabel): void {
  const [, , num] = thing;
  icon.source = iconOf(thing);
  label.string = `x${num}`;
}

/** An offer in its bubble. */
@RefClass
export class ActViewLiveStreamComp extends bind(ListItemRenderComponent<Bubble>, {
  floating: Node, img_bg: GameSprite, baseItem: BaseItem, bg_discount: Node, discount: GameLabel, item_spine: Node,
  item_spine_po: GameSpine, lb_specil: Node, iconSp: GameSprite, costLabel: GameLabel,
}) {
  override setData(row: Bubble): void {
    super.setData(row);
    const { node, ui } = this;
    const { floating } = ui;
    const { costs, rewards, ratio, quality, color, isSpecial } = row.offer!;
    const [x, y] = PLACES[row.id - 1] ?? [0, 0];
    const percent = Math.floor(ratio / PER_PERCENT);
    node.setPosition(x, y);
    node.active = row.remaining! > 0;
    ui.img_bg.source = `${PICTURES}xzqy_img_paopao${color - 1}`;
    ui.baseItem.data = GeneralConfig.entityOf(rewards[0]);
    ui.bg_discount.active = percent < 100;
    ui.discount.string = ZoneUtils.Ins.getDiscount(percent);
    ui.item_spine.active = quality > 0;
    ui.lb_specil.active = isSpecial;
    showThing(costs[0]!, ui.iconSp, ui.costLabel);
    ui.item_spine_po.node.active = false;
    this.stopFloating();
    const bob = tween(floating).to(FLOAT.seconds, { y: -FLOAT.depth }).to(FLOAT.seconds, { y: 0 }).repeat();
    tween(floating).delay((row.id % 3) / 2).sequence(bob).start();
  }

  /** Bursts the bubble around its reward. Returns a function that stops it. */
  play(done: () => void): () => void {
    const { floating, img_bg, item_spine_po } = this.ui;
    stopTweens(floating);
    img_bg.node.opacity = 0;
    item_spine_po.node.y = floating.y;
    return showOnce(item_spine_po, BURSTS[this.data.offer!.color - 1] ?? BURSTS[0]!, done);
  }

  private stopFloating(): void {
    const { floating, img_bg } = this.ui;
    stopTweens(floating);
    floating.y = 0;
    img_bg.node.opacity = 255;
  }

  override onDisable(): void {
    this.stopFloating();
  }
}

const NAMES = ["美味", "伙伴", "玩具", "宝藏", "惊喜"];

/** A wish with its price, and the voucher that pays instead. */
@RefClass
export class ActViewLiveStreamEventComp extends bind(ListItemRenderComponent<Wish>, {
  img_wish: GameSprite, img_voucher: GameSprite, lb_name: GameLabel, img_icon: GameSprite, price: GameLabel,
}) {
  override setData(wish: Wish): void {
    super.setData(wish);
    const { img_wish, img_voucher, lb_name, img_icon, price } = this.ui;
    const { code, cost, voucher } = wish;
    img_wish.source = `${PICTURES}wish${code}`;
    img_voucher.source = iconOf(voucher);
    lb_name.string = i18n(NAMES[code - 1] ?? "");
    img_icon.source = iconOf(cost);
    price.string = String(cost[2]);
  }
}

const EDGE = 560;
const CROSSING_SECONDS = 9;

/** Rewards of other players float by. */
@RefClass
export class LiveStreamRecordBubbleMgr extends EffectPool {
  pass({ name, rareReward: [reward] }: Win): void {
    const node = this.lend({ x: EDGE, y: 0 });
    node.find("name")!.getComponent(GameLabel)!.string = name;
    showThing(reward!, node.find("icon")!.getComponent(GameSprite)!, node.find("num")!.getComponent(GameLabel)!);
    tween(node).to(CROSSING_SECONDS, { x: -EDGE }).call(() => this.giveBack(node)).start();
  }
}
