import { SkillBaseLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { type Tween, tween } from "@/engine/Tween";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { SkillEffect } from "./BattleEffectPool";

/** A hero's portrait and the name of the skill that he uses, which slide in from his side. */
export class YellSkillEffect extends SkillEffect {
  model = "";
  heroBust = "";
  /** Seconds at normal speed. */
  duration = 1.2;
  timeScale = 1;
  skillId = 0;
  /** Called when it has been shown. */
  done: (() => void) | undefined;
  private content: Node | undefined;
  private slide: Tween<Node> | undefined;

  /** Fills in and animates the content, once the prefab has loaded and a skill is set. */
  updateResState(): void {
    const { content, model, skillId, direction } = this;
    if (!content || !skillId) return;
    const skill = SkillBaseLO.get(skillId);
    const role = content.find("gp_shell")!.find("role")!.getComponent(GameSpine)!;
    role.qualityLevel = MODEL_QUALITY.HIGH;
    const source = ResPathUtils.getSkeletonPath(model);
    // Removes the previous portrait, which would stay until the new one has loaded.
    if (source !== role.source) role.forceClearModel();
    role.source = source;
    role.repeat("daiji");
    const name = content.find("skill_name")!.getComponent(GameLabel)!;
    name.string = skill?.name || i18n("占位技能名");
    const icon = content.find("skill_icon")!.getComponent(GameSprite)!;
    icon.source = skill?.iconName ? ResPathUtils.getShuzhiPath(skill.iconName) : "";
    // The portrait is mirrored with its side; the name and icon must not be.
    for (const { node } of [name, icon]) node.scaleX = Math.abs(node.scaleX) * direction;
    this.clearTween();
    content.setPosition(0, 0);
    content.opacity = 0;
    const pace = 1 / this.timeScale;
    this.slide = tween(content)
      .to(0.3 * pace, { x: 80, opacity: 255 }, { ease: ease.outCubic })
      .delay((this.duration - 0.5) * pace)
      .to(0.2 * pace, { x: 160, opacity: 0 }, { ease: ease.inCubic })
      .call(() => {
        this.lifeTime = 0;
        this.done?.();
      })
      .start();
  }

  clearTween(): void {
    this.slide?.stop();
    this.slide = undefined;
  }

  override leaveScene(): void {
    this.clearTween();
    this.skillId = 0;
    this.done = undefined;
    super.leaveScene();
  }

  protected override load(path: string): void {
    if (this.content) return;
    ResourceManager.sInstance.load(path, Prefab, (error, prefab) => {
      if (!prefab) return this.logError(path, error);
      this.content = prefab.instantiate();
      this.Root.addChild(this.content);
      this.updateResState();
    });
  }
}
