import { ListView } from "@/component/ui/list/ListView";
import { Component, watched } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { QualifyingStarItem, type StarData } from "./QualifyingStarItem";
import { QualifyingUtils } from "./QualifyingUtils";

/** Most stars in a row; beyond that the badge shows a number. */
const MAX_IN_ROW = 5;
/** Height of the stars over the first badges, and over all others, in pixels. */
const STAR_HEIGHTS = [130, 140, 140, 150, 175, 185, 200];
const DEFAULT_STAR_HEIGHT = 195;
/** Pixels from the name up to the stars of the small form. */
const ABOVE_NAME = 60;
const LAST_BADGE = "ui_paiweisaidw08";

/** The badge of a level of the ranked season. */
@RefClass
export class QualifyingStageItem extends bind(Component, {
  stageEffect: GameSpine,
  stageNameBg: GameSprite,
  stageName: GameLabel,
  starList: ListView,
  starNum: GameLabel,
  bottomStarItem: QualifyingStarItem,
}) {
  @watched declare level: number;
  /** The large form, with the stars above the badge. */
  @watched declare isTopStar: boolean;
  @watched declare isShowStar: boolean;
  @watched declare showStageNameBg: boolean;
  @watched declare showStageName: boolean;
  @watched declare stageNameFontSize: number;

  constructor() {
    super();
    this.level = 0;
    this.isTopStar = false;
    this.isShowStar = true;
    this.showStageNameBg = true;
    this.showStageName = true;
    this.stageNameFontSize = 28;
  }

  override onLoad(): void {
    this.changed();
  }

  changed(): void {
    if (this.node?.children.length) this._updateItem();
  }

  /** Returns the star that a level adds to the one below it. */
  starAt(level: number): QualifyingStarItem | undefined {
    const { stars = 0 } = QualifyingUtils.getLevelCfg(level) ?? {};
    return this.ui.starList.content.node.children[stars - 1]?.getComponent(QualifyingStarItem) ?? undefined;
  }

  _updateItem(): void {
    const { level, isTopStar } = this;
    if (!(level > 0)) return;
    const { stageEffect, stageNameBg, stageName, starList, starNum, bottomStarItem } = this.ui;
    const { stageEffect: badge = "", strName = "", stars = 0 } = QualifyingUtils.getLevelCfg(level) ?? {};
    const effect = badge || "ui_paiweisaidw01";
    stageEffect.source = `qualifying/ui/seaspine/Rank/${effect}`;
    stageEffect.repeat(effect === LAST_BADGE ? effect : `${effect}_2`);
    stageName.string = strName;
    stageName.fontSize = this.stageNameFontSize;
    stageName.node.active = this.showStageName;
    stageNameBg.node.active = this.showStageNameBg;

    const places = this.isShowStar ? Math.min(QualifyingUtils.getMaxStarByLevel(level), MAX_IN_ROW) : 0;
    const isMany = stars > MAX_IN_ROW;
    const badgeNumber = Number(effect.slice(-2));
    const top = isTopStar ? (STAR_HEIGHTS[badgeNumber - 1] ?? DEFAULT_STAR_HEIGHT) : stageName.node.y + ABOVE_NAME;
    starList.node.active = places > 0 && (isTopStar || !isMany);
    starNum.node.active = places > 0 && isMany;
    bottomStarItem.node.active = places > 0 && isMany && !isTopStar;
    starList.node.y = top;
    starNum.node.y = isTopStar ? top + ABOVE_NAME : top;
    starNum.string = `x${stars}`;
    bottomStarItem.setData({ active: true, y: top });
    starList.dataProvider = Array.from({ length: places }, (_, i): StarData => ({ active: i < stars, y: arch(i, places) }));
  }
}

/** Height on an arch, highest in its middle. */
const arch = (place: number, places: number): number => -5 * (place - (places - 1) / 2) ** 2;
