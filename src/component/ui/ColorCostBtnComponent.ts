import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { copy } from "@/engine/copy";
import { boundsOf, type Rect } from "@/engine/geometry";
import { type Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Undo } from "@/extension/basecore/Undo";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { CommonButtonComponent } from "./CommonButtonComponent";

const STRIPS: Partial<Record<BTN_COLOR, string>> = {
  [BTN_COLOR.GREEN]: "common_bth_anlvdi",
  [BTN_COLOR.YELLOW]: "common_bth_anhuangdi",
  [BTN_COLOR.GRAY]: "common_bth_anhuidi",
  [BTN_COLOR.PURPLE]: "common_bth_anzidi",
  [BTN_COLOR.BLUE]: "common_bth_anlandi",
};

type Cost = IEntityData | readonly Triple[] | null | undefined;

const isList = (cost: Cost): cost is readonly Triple[] => Array.isArray(cost);

function toPrices(cost: Cost): readonly IEntityData[] {
  if (isList(cost)) return GeneralConfig.convertRewardList(cost);
  return cost ? [cost] : [];
}

/** A button with the price of its action. Amounts that the player doesn't hold have a warning colour. */
@RefClass
export class ColorCostBtnComponent extends CommonButtonComponent {
  /** Row of the prices' icons and amounts. */
  costNode: Node | null = null;
  costIcon: GameSprite | null = null;
  costNum: GameLabel | null = null;
  costBg: GameSprite | null = null;
  notEnoughColor = 0xff0000;
  /** Keeps the caption in place, with a price or without. */
  fixStyle = false;

  private prices: readonly IEntityData[] = [];
  /** Colour while the player can pay. NONE leaves the colour alone. */
  private paidColor = BTN_COLOR.NONE;
  private readonly stopFollowing = new Undo();

  override onLoad(): void {
    super.onLoad();
    // The price sticks out of the button. Its touches go on to the button, too.
    this.costNode?.on(NodeEvent.TouchStart, () => {}, this);
  }

  protected override get area(): Rect {
    const parts = [this.node, ...(this.costNode?.active ? [this.costNode] : [])];
    return boundsOf(parts.flatMap(({ worldRect: { x, y, width, height } }) => [{ x, y }, { x: x + width, y: y + height }]));
  }

  override onEnable(): void {
    super.onEnable();
    this.followHoldings();
  }

  override onDisable(): void {
    super.onDisable();
    this.stopFollowing.run();
  }

  /** The first price. */
  get cost(): IEntityData | undefined {
    return this.prices[0];
  }

  /** Sets all prices. */
  set cost(cost: Cost) {
    this.setCost(cost);
  }

  /** Sets all prices. With a colour, the button is grey while the player can't pay. */
  setCost(cost: Cost, paidColor = BTN_COLOR.NONE): void {
    const { costNode, costBg, costIcon, costNum, label } = this;
    if (!costNode || !costIcon || !costNum) return;
    this.paidColor = paidColor;
    const prices = toPrices(cost);
    this.prices = prices;
    const hasPrice = prices.length > 0;
    this.node.pays = hasPrice;
    costNode.active = hasPrice;
    if (costBg) costBg.node.active = hasPrice;
    if (label && !this.fixStyle) label.node.y = hasPrice ? -6 : 4;
    // Each price has an icon and an amount.
    while (costNode.children.length < 2 * prices.length) {
      costNode.addChild(copy(costIcon.node));
      costNode.addChild(copy(costNum.node));
    }
    costNode.children.forEach((node, i) => {
      node.active = i < Math.max(2 * prices.length, 2);
    });
    this.followHoldings();
    this.fitStrip();
  }

  private followHoldings(): void {
    this.stopFollowing.run();
    this.showPrices();
    if (!this.enabledInHierarchy) return;
    for (const { type, code } of this.prices) {
      const stop = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.watchHeldNum(() => this.showPrices());
      if (stop) this.stopFollowing.add(stop);
    }
  }

  private showPrices(): void {
    const { prices, paidColor, costNode } = this;
    prices.forEach((price, i) => {
      for (const node of costNode!.children.slice(2 * i, 2 * i + 2)) this.showPrice(price, node);
    });
    if (!paidColor) return;
    const canPay = EntityDataLoader.Ins.checkEnough(prices.map(({ type, code, num = 0 }) => [type, code, num]));
    this.color = canPay ? paidColor : BTN_COLOR.GRAY;
  }

  /** Names the stage that unlocks a feature, in place of the prices. */
  showLock(moduleId: number): void {
    const stage = UnlockMgr.Ins.stageOf(moduleId);
    if (Number.isFinite(stage)) this.showCondition(i18n`${stage}关解锁`);
  }

  /** Shows a text in place of the prices: a condition, or beside an icon the amount of something that the action takes or brings. */
  showCondition(text: string, icon = ""): void {
    const { costNode, costIcon, costNum, costBg, label } = this;
    if (!costNode || !costIcon || !costNum) return;
    this.prices = [];
    this.node.pays = !!icon;
    this.paidColor = BTN_COLOR.NONE;
    this.stopFollowing.run();
    costNode.active = true;
    if (costBg) costBg.node.active = true;
    if (label && !this.fixStyle) label.node.y = -6;
    for (const node of costNode.children) node.active = node === costNum.node || (!!icon && node === costIcon.node);
    costIcon.source = icon;
    costNum.string = text;
    costNum.node.color = 0xffffff;
    this.fitStrip();
  }

  /** Shrinks the prices to the button's width. */
  private fitStrip(): void {
    const { costNode, node } = this;
    costNode!.scale = 1;
    costNode!.scale = Math.min(1, node.width / costNode!.width);
  }

  protected override _onColorChange(): void {
    const strip = STRIPS[this.color];
    if (this.costBg && strip) this.costBg.source = ResPathUtils.getCommonTexturePath(`btn/${strip}`);
  }

  /** Shows a price on its icon or amount. */
  private showPrice({ type, code, num = 0 }: IEntityData, node: Node): void {
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    const icon = node.getComponent(GameSprite);
    if (icon) icon.source = loader?.icon ?? "";
    const label = node.getComponent(GameLabel);
    if (!label) return;
    if (num <= 0) label.string = "";
    else if (this.prices.length > 1) label.string = NumberFormatUtils.formatRoughly(num);
    else label.string = NumberFormatUtils.formatNumStyle1(num, this.label ? "x" : "");
    node.color = (loader?.heldNum ?? 0) >= num ? 0xffffff : this.notEnoughColor;
  }
}
