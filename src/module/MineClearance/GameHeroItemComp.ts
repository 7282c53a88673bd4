import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C as HeroInfo } from "@/proxy/proto/AbyssMazeHeroProto";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { heroEntity } from "@/rules/battle/entities";
import { ownRows } from "@/rules/rows";
import { HeroDataLoader } from "../hero/HeroEntity";

const COLORS = { wound: 0xff8d86, cure: 0x9df27a };

/** A hero of the run, with the life that is left. */
@RefClass
export class GameHeroItemComp extends bind(BaseComponent<{ hero?: HeroInfo }>, {
  mainNode: Node,
  empty: Node,
  grayEffect: GrayEffect,
  heroSpine: HeroDynamicModel,
  ProgressBar,
  fakeLevel: GameLabel,
  fallen: Node,
  damageNode: GameLabel,
}) {
  private shownHero: HeroInfo | undefined;

  override onEnable(): void {
    this.ui.damageNode.node.active = false;
  }

  override setData(data: { hero?: HeroInfo }): void {
    const oldInfo = this.shownHero;
    this.shownHero = data.hero;
    super.setData(data);
    const { mainNode, empty, grayEffect, heroSpine, ProgressBar: bar, fakeLevel, fallen } = this.ui;
    const { hero, isAlive, bloodvolume = 0 } = data.hero ?? {};
    mainNode.active = !!hero;
    empty.active = !hero;
    if (!hero) return;
    heroSpine.qualityLevel = MODEL_QUALITY.LOW;
    heroSpine.model = HeroDataLoader.of(hero).model;
    grayEffect.enabled = fallen.active = !isAlive;
    fakeLevel.string = i18n`Lv.${hero.level ?? 1}`;
    bar.progress = bloodvolume / (heroEntity(hero, Side.EBattleSideAttack, ownRows).lifeMax || 1);
    if (oldInfo?.hero?.uuid === hero.uuid) this.showChange(bloodvolume - (oldInfo?.bloodvolume ?? 0));
  }

  private showChange(change: number): void {
    const { damageNode } = this.ui;
    const { node } = damageNode;
    if (!change) return;
    stopTweens(node);
    damageNode.string = NumberFormatUtils.formatNumStyle1(Math.abs(change), change > 0 ? "+" : "-");
    Object.assign(node, { active: true, color: change > 0 ? COLORS.cure : COLORS.wound, y: 40, opacity: 255 });
    tween(node).by(0.8, { y: 70 }).to(0.3, { opacity: 0 }).set({ active: false }).start();
  }
}
