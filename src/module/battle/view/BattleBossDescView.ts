import { SkillBaseLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { BattleModule, BattleModuleEventType } from "../BattleModule";
import { BattleUtils } from "../utils/BattleUtils";
import { Herald } from "./Herald";

export interface BattleBossDescViewVo {
  /** The boss's hero code. */
  code: number;
}

const elements = {
  desc_gp: Node, bg_img: Node, bottom_img: Node, name_gp: Node,
  model: RoleSpine, img_boss_1: GameSpine, img_boss_2: GameSpine, effect_1: GameSpine, effect_2: GameSpine,
  lb_boss_name: GameLabel, lb_boss_desc: GameLabel, lb_boss_xxx: GameLabel,
};

/** Introduces a chapter's boss before the fight, then closes itself. */
@RefClass
export class BattleBossDescView extends bind(Herald, elements) {
  static override readonly demo: BattleBossDescViewVo = { code: 41004008 };
  static readonly aotuCloseTime = 3000;
  static readonly mvoeDuration = 0.3;
  static readonly effectDuration = 0.85;

  override skinName = "battle/prefabs/view/battle_boss_desc_view";
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private tweens: Tween<Node>[] = [];

  override initRunData({ code }: BattleBossDescViewVo): void {
    const { model, lb_boss_name, lb_boss_desc, lb_boss_xxx, bottom_img, desc_gp, bg_img, name_gp } = this.ui;
    const { mvoeDuration: move, effectDuration: wait } = BattleBossDescView;
    const looks = BattleUtils.getAvatarCfg(code, EBattleType_Battle_Enum.EBattleTypeHangUpSystem);
    const hero = BattleUtils.getHeroCfg(code);
    model.reset();
    model.qualityLevel = looks?.isMulTex ? MODEL_QUALITY.HIGH : MODEL_QUALITY.NORMAL;
    if (looks) model.source = ResPathUtils.getSkeletonPath(looks.model);
    model.playAction(ROLE_ACTION.DJ);
    // Describes a boss by its rage skill, unless its avatar has a description.
    const fury = SkillBaseLO.get(hero?.actSkill ?? 0);
    lb_boss_desc.string = looks?.desc || [fury?.name, fury?.desc].join("\n");
    UIUtils.showName(lb_boss_name, { name: looks?.name ?? "", color: hero?.color ?? 0 });
    this.playWarnings();

    const slide = { ease: ease.outBack };
    bottom_img.x = -544;
    desc_gp.y = -800;
    bg_img.x = 720;
    for (const node of [lb_boss_xxx.node, name_gp, model.node]) node.opacity = 0;
    this.animate(bottom_img).delay(wait).to(move, { x: -125 }, slide);
    this.animate(lb_boss_xxx.node).delay(wait).set({ opacity: 255 });
    this.animate(desc_gp).delay(wait).to(move, { y: -340 }, slide).call(() => this.keep(UIUtils.shake(desc_gp, 1, 20, 5, 2)).start());
    this.animate(bg_img).delay(wait).to(move, { x: 0 }, slide);
    this.animate(name_gp).delay(move).to(move, { opacity: 255 });
    this.animate(model.node).delay(wait).set({ opacity: 255 }).delay(move).call(() => this.showOff());
    for (const animation of this.tweens) animation.start();
  }

  override removeEvents(): void {
    for (const spine of [this.ui.effect_1, this.ui.img_boss_1]) spine.setCompleteListener();
  }

  override onClose(): void {
    for (const animation of this.tweens.splice(0)) animation.stop();
    BattleModule.Ins.dispatchEvent(BattleModuleEventType.BossDescViewClose);
  }

  private showOff(): void {
    const { model } = this.ui;
    model.playOnceAction(ROLE_ACTION.GJ, () => model.playAction(ROLE_ACTION.DJ));
    this.after(BattleBossDescView.aotuCloseTime / 1000, () => this.close());
  }

  private playWarnings(): void {
    const { effect_1, effect_2, img_boss_1, img_boss_2 } = this.ui;
    const tapes = [effect_1, effect_2];
    for (const tape of tapes) tape.restart("ui_yujing_chuxian");
    effect_1.setCompleteListener(() => tapes.forEach((tape) => tape.repeat("ui_yujing_xunhuan")));
    img_boss_1.restart("ui_Bosslaixi_2_02");
    img_boss_2.restart("ui_Bosslaixi_chuxian");
    img_boss_1.setCompleteListener(() => img_boss_2.repeat("ui_Bosslaixi_xunhuan"));
  }

  private animate(node: Node): Tween<Node> {
    return this.keep(tween(node));
  }

  /** Has the animation stop when the view closes. */
  private keep(animation: Tween<Node>): Tween<Node> {
    this.tweens.push(animation);
    return animation;
  }
}
