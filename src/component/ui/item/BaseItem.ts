import { BaseItemType, COLOR_2_FONT_COLOR, HERO_RUNE_LEVEL } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { parseColor } from "@/engine/color";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import type { MathLabel } from "@/extension/game/MathLabel";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import type { BaseItemRenderData } from "@/module/common/entites/BaseItemRenderData";
import { EntityActionType } from "@/module/common/entites/EntityActionType";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "@/module/common/entites/entities";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { HeroStarComponent } from "./HeroStarComponent";

/** Drawing order of the parts, where many cells are drawn together. */
const RENDER_ORDERS: readonly string[] = [
  "bg", "frame", "iconFrame", "icon", "level", "type", "right_type", "heroStarBig", "stars", "star0", "star1", "star2", "star3", "star4",
  "star5", "seniorStar", "Sprite", "seniorLevel", "num", "runeLevel",
];
const RUNE_Y = -35;
/** Pixels by which the number moves up to make room for stars. */
const ABOVE_STARS = 34;

/** Cell for an entity of any kind. The entity's loader defines how it looks. Without a loader it is empty. */
@RefClass
export class BaseItem extends BaseComponent<IEntityData | IEntityDataLoader | null | undefined> implements IPoolInstance {
  readonly renderOrders = RENDER_ORDERS;
  icon: GameSprite | null = null;
  frame: GameSprite | null = null;
  /** Over the icon. */
  iconFrame: GameSprite | null = null;
  /** The marks in the upper corners. */
  leftType: GameSprite | null = null;
  rightType: GameSprite | null = null;
  num: GameLabel | null = null;
  level: MathLabel | null = null;
  /** Its parent is the name's background. */
  itemName: GameLabel | null = null;
  runeLevel: GameLabel | null = null;
  specialLevel: GameLabel | null = null;
  specialLevelBg: Node | null = null;
  starPrefab: Prefab | null = null;
  starParent: Node | null = null;
  effect: GameSpine | null = null;

  itemType = BaseItemType.Normal;
  isPlayEff = true;
  /** Seconds before the effect begins. */
  effDelayDuration = 0;
  /** Text before the number. */
  numPrefix = "";
  index = 0;
  /** Actions that the details offer after a tap. */
  actionType = EntityActionType.Detial;
  _isShowType = true;
  _isShowRuneLabel = true;
  private _isShowNumLabel = true;
  private _isShowLevelLabel = true;
  private _isShowNameLabel = false;
  private _touchEnable = false;
  private _loader: IEntityDataLoader | null = null;
  private stars: HeroStarComponent | null = null;
  private numY: number | undefined;
  /** Exists only while taps are enabled. */
  private button: GameButton | null = null;

  get loader(): IEntityDataLoader | null {
    return this._loader;
  }

  set loader(loader: IEntityDataLoader | null) {
    this._loader = loader;
    this._update();
  }

  override setData(entity: IEntityData | IEntityDataLoader | null): void {
    if (entity && "getItemRenderData" in entity) this.loader = entity;
    else this.loader = (entity && EntityDataLoader.Ins.getDataLoader(entity)) ?? null;
  }

  /** Draws data that comes from no loader. */
  set renderData(data: BaseItemRenderData | null) {
    this.decorateIcon(data);
    this.decorateFrame(data);
    this.decorateLeftType(data);
    this.decorateNum(data);
    this.decorateLevel(data);
    this.decorateStar(data);
    this.decorateRightType(data);
    this.decorateIconFrame(data);
    this.decorateName(data);
    this.decorateRuneLevel(data);
    this.decorateSpecialLevel(data);
    this.playEffect(data);
    this.decorateEffect(data);
  }

  /** Whether a tap opens the details. */
  get touchEnable(): boolean {
    return this._touchEnable;
  }

  set touchEnable(value: boolean) {
    this._touchEnable = value;
    if (this.enabledInHierarchy) this.updateButton();
  }

  get isShowNumLabel(): boolean {
    return this._isShowNumLabel;
  }

  set isShowNumLabel(value: boolean) {
    this._isShowNumLabel = value;
    reveal(this.num, value);
  }

  get isShowLevelLabel(): boolean {
    return this._isShowLevelLabel;
  }

  set isShowLevelLabel(value: boolean) {
    this._isShowLevelLabel = value;
    reveal(this.level, value);
  }

  get isShowNameLabel(): boolean {
    return this._isShowNameLabel;
  }

  set isShowNameLabel(value: boolean) {
    this._isShowNameLabel = value;
    reveal(this.itemName, value, this.itemName?.node.parent);
  }

  /** The picture behind the name. */
  set itemNameBg(path: string) {
    draw(this.itemName?.node.parent?.getComponent(GameSprite), path);
  }

  reset(): void {
    this.loader = null;
  }

  impl(): void {
    this._update();
  }

  recover(): void {
    this.reset();
  }

  override onEnable(): void {
    this._update();
  }

  /** Draws the entity, or waits for `onEnable` while the cell is hidden. */
  protected _update(): void {
    if (!this.enabledInHierarchy) return;
    this.updateButton();
    this.renderData = this._loader?.getItemRenderData(this.itemType) ?? null;
  }

  protected decorateIcon(data: BaseItemRenderData | null): void {
    const { icon } = this;
    draw(icon, data?.icon);
    if (icon && data) Object.assign(icon.node, { ...data.iconPos, scale: data.iconScale });
  }

  protected decorateFrame(data: BaseItemRenderData | null): void {
    draw(this.frame, data?.frame);
  }

  protected decorateLeftType(data: BaseItemRenderData | null): void {
    draw(this.leftType, this._isShowType ? data?.leftType : "");
  }

  protected decorateNum(data: BaseItemRenderData | null): void {
    const { num } = this;
    if (num) num.string = data?.num === undefined ? "" : this.numPrefix + NumberFormatUtils.formatNumStyle1(data.num);
    reveal(num, this._isShowNumLabel);
  }

  protected decorateLevel(data: BaseItemRenderData | null): void {
    const { level } = this;
    if (!level) return;
    // Doesn't count up, as the last level may be another entity's.
    if (data && data.level >= 0) {
      level.tempValue = data.level;
      Object.assign(level.node, { ...data.levelPos, color: data.levelColor });
    } else level.string = "";
    reveal(level, this._isShowLevelLabel);
  }

  protected decorateStar(data: BaseItemRenderData | null): void {
    const { starInfo } = data ?? {};
    if (starInfo) this.stars ??= this.createStars();
    const { stars, num } = this;
    if (num) {
      this.numY ??= num.node.y;
      num.node.y = this.numY + (starInfo?.starLevel ? ABOVE_STARS : 0);
    }
    if (!stars) return;
    stars.node.active = !!starInfo;
    if (!starInfo) return;
    Object.assign(stars.node, { ...data!.starPos, scale: data!.starScale, anchorX: data!.anchorX });
    stars.data = starInfo;
    if (starInfo.gap !== undefined) stars.setGap(starInfo.gap);
  }

  private createStars(): HeroStarComponent | null {
    if (!this.starPrefab || !this.starParent) return null;
    const line = this.starPrefab.instantiate("heroStarBig");
    this.starParent.addChild(line);
    return line.getComponent(HeroStarComponent);
  }

  protected decorateRightType(data: BaseItemRenderData | null): void {
    draw(this.rightType, this._isShowType ? data?.rightType : "");
  }

  protected decorateIconFrame(data: BaseItemRenderData | null): void {
    draw(this.iconFrame, data?.iconFrame);
  }

  protected decorateName(data: BaseItemRenderData | null): void {
    const { itemName } = this;
    if (!itemName) return;
    itemName.string = data?.name ?? "";
    itemName.node.color = data?.nameColor ?? 0xffffff;
    reveal(itemName, this._isShowNameLabel, itemName.node.parent);
  }

  protected decorateRuneLevel(data: BaseItemRenderData | null): void {
    const { runeLevel } = this;
    if (!runeLevel) return;
    const isShown = data && data.runeLevel >= 0 && this._isShowRuneLabel && this._loader?.type === Entity.EEntityTypeRune;
    runeLevel.node.active = !!isShown;
    if (!isShown) return;
    runeLevel.node.y = RUNE_Y;
    runeLevel.node.color = parseColor(COLOR_2_FONT_COLOR[0]!);
    if (runeLevel.outlineWidth) Object.assign(runeLevel, { outlineColor: 0, outlineWidth: 3 });
    runeLevel.string = HERO_RUNE_LEVEL[data.runeLevel] ?? "";
  }

  protected decorateSpecialLevel(data: BaseItemRenderData | null): void {
    const { specialLevel, specialLevelBg } = this;
    const level = data?.specialLevel ?? -1;
    if (specialLevel) {
      specialLevel.string = level < 0 ? "" : String(level);
      specialLevel.node.active = level >= 0;
    }
    if (specialLevelBg) specialLevelBg.active = level >= 0;
  }

  /** Hook for cells with an effect of their own. */
  protected playEffect(_data: BaseItemRenderData | null): void {}

  protected decorateEffect(data: BaseItemRenderData | null): void {
    const { effect, effDelayDuration } = this;
    if (!effect) return;
    effect.source = (this.isPlayEff && data?.effect) || "";
    effect.repeat(data?.effectAnim ?? "");
    effect.node.active = !effDelayDuration;
    if (effDelayDuration) this.scheduleOnce(this.showEffect, effDelayDuration);
  }

  private showEffect(): void {
    this.effect!.node.active = true;
  }

  private updateButton(): void {
    const { button, _touchEnable } = this;
    if (_touchEnable !== !!button) {
      this.button = _touchEnable ? this.node.addComponent(GameButton) : null;
      this.button?.addListener(BtnEventType.OnTouchTap, this.onTap, this);
      button?.destroy();
    }
    if (this.button) this.button.enabled = this._loader?.hasDetails(this.actionType) ?? true;
  }

  private onTap(): void {
    this._loader?.showDetails(this.actionType, this.node.worldRect);
  }
}

function draw(sprite: GameSprite | null | undefined, path = ""): void {
  if (sprite) sprite.source = path;
}

/** Shows a label, or the `node` around it, if that is allowed and the text isn't empty. */
function reveal(label: GameLabel | null, isAllowed: boolean, node: Node | null | undefined = label?.node): void {
  if (label && node) node.active = isAllowed && label.string !== "";
}
