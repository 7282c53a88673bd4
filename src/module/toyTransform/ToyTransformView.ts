import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { ease } from "@/engine/ease";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ReformStep } from "@/rules/reform";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import type { RewardList } from "../common/entites/RewardList";
import { openScreen, openThen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { HeroArtifactEventType as ToyEvent, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { ToyTransformUtil } from "../heroArtifact/ToyTransformUtil";
import { burstOfLight } from "../heroTransform/burstOfLight";
import { NUMERALS } from "../heroTransform/HeroTransformUtil";
import { MagicalModule, MagicalModuleEventType as TreasureEvent } from "../magical/MagicalModule";
import { MagicalUtil } from "../magical/MagicalUtil";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { CHOICE_TIPS, MagicTranSelectView, ToyTransformSelectView, transformable } from "./SelectViews";
import { nextChange, skillTitle } from "./Steps";
import { blueStars, ToyTransformBreakView, ToyTransformFinishView } from "./SuccessViews";
import { chooseTarget, currentTarget, TransformKind, type TransformTarget } from "./Targets";
import { ToyTransformResetView } from "./ToyTransformResetView";
import { stageCells } from "./ToyTransformStageItem";

/** Transforms a toy or a treasure level by level. A break uses up others and opens the next stage. */
@RefClass
export class ToyTransformView extends bind(BaseView, {
  lb_step: GameLabel,
  resourceBar: ResourceBarComponent,
  btn_item: GameButton,
  add: Node,
  picture: GameSprite,
  stars: HeroStarComponent,
  lb_name: GameLabel,
  arm: Node,
  /** The arm's flash. */
  charge: GameSpine,
  glow: GameSpine,
  burst: GameSpine,
  effect: GameSpine,
  btn_choose: GameButton,
  btn_reset: GameButton,
  stages: ListView,
  rows: ListView,
  lb_skills: GameLabel,
  skills: ListView,
  btn_material: GameButton,
  material: BaseItem,
  chosenMark: Node,
  addMaterial: Node,
  lb_material: GameLabel,
  btn_up: ColorCostBtnComponent,
  lb_none: Node,
  blocker: Node,
}) {
  static override demo(): void {
    const toy = HeroArtifactModule.Ins.artifactList.find(({ level }) => level);
    HeroArtifactModule.Ins.curTransformToyUuid = toy?.uuid ?? "";
  }

  override skinName = "toyTransform/prefabs/toyTransformView";
  private target: TransformTarget | undefined;
  /** Copies that the next break uses up. */
  private chosenCopies: ReadonlySet<string> = new Set();
  private refund: RewardList | undefined;
  private stopLight = (): void => {};

  override addEvents(): void {
    const { btn_item, btn_choose, btn_reset, btn_material, btn_up, blocker } = this.ui;
    for (const button of [btn_item, btn_choose]) this.onPress(button, this.chooseTarget);
    this.onPress(btn_reset, () => openScreen(ToyTransformResetView));
    this.onPress(btn_material, this.chooseMaterials);
    this.onPress(btn_up, this.takeNextStep);
    this.listen(HeroArtifactModule.Ins, ToyEvent.ToyUpGrade, this.onLevel);
    this.listen(HeroArtifactModule.Ins, ToyEvent.ToyUpSection, this.onBreak);
    this.listen(HeroArtifactModule.Ins, ToyEvent.ToyResetSuccsee, this.updateTarget);
    this.listen(MagicalModule.Ins, TreasureEvent.MagicalTransformUpLevel, this.onLevel);
    this.listen(MagicalModule.Ins, [TreasureEvent.MagicalTransformUpSection, TreasureEvent.MagicalTransformUpBigSection], this.onBreak);
    this.listen(MagicalModule.Ins, TreasureEvent.MagicalTransformReset, this.updateTarget);
    this.listen(blocker, NodeEvent.TouchStart, () => {});
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.MagicalTransformMainViewArrow, btn_choose.node, { x: 40, y: 44 }));
    this.undo(() => {
      // Leaving during the animation shows the returned items at once.
      if (blocker.active) this.showRefund();
      blocker.active = false;
      stopTweens(this.ui.arm);
      this.stopLight();
    });
    this.onLateReply(() => this.recheckTarget());
  }

  override updateView(): void {
    const { blocker, charge, glow, burst, effect } = this.ui;
    blocker.active = false;
    charge.source = glow.source = burst.source = effect.source = "";
    this.swingArm();
    this.chosenCopies = new Set();
    this.updateTarget();
    if (!this.target) this.after(0.1, () => this.chooseTarget());
  }

  /** Updates the target, and drops it once it is finished. */
  private updateTarget(): void {
    const target = currentTarget();
    this.target = target?.step === ReformStep.Done ? undefined : target;
    chooseTarget(this.target);
    this.draw();
  }

  /** A step's answer may have been lost or late. */
  private recheckTarget(): void {
    if (this.ui.blocker.active) return;
    if (currentTarget()?.stage !== this.target?.stage) this.chosenCopies = new Set();
    this.updateTarget();
  }

  // Display

  /** Costs whose items are shown at the top. */
  private get shownCosts(): readonly Triple[] {
    const { target } = this;
    if (target?.kind !== TransformKind.Magical) return ToyTransformUtil.getTransformCost();
    return target.step === ReformStep.Star ? MagicalUtil.getTransformUpStarCost() : MagicalUtil.getTransformCost();
  }

  private draw(): void {
    this.ui.resourceBar.setData({ data: this.shownCosts.map(([type, code]) => [type, code] as const) });
    this.ui.lb_none.active = !this.target;
    this.drawTarget();
    this.drawGains();
    this.drawStep();
  }

  private drawTarget(): void {
    const { target, ui: { add, picture, stars, lb_name, stages } } = this;
    const blinks = transformable(TransformKind.Toy).length + transformable(TransformKind.Magical).length > 0;
    UIUtils.showPlus(add, !target, { blinks });
    picture.source = target?.picture ?? "";
    stars.node.active = !!target;
    if (target) stars.data = blueStars(target);
    lb_name.string = target?.loader.name ?? "";
    stages.dataProvider = stageCells(target);
  }

  /** Lists what the next step brings. */
  private drawGains(): void {
    const { target, ui: { rows, lb_skills, skills } } = this;
    const gains = target ? nextChange(target) : { rows: [], skills: [] };
    rows.dataProvider = gains.rows.map((row, i) => ({ ...row, showBackground: i % 2 === 0 }));
    lb_skills.string = skillTitle(gains.skills);
    skills.node.active = gains.skills.length > 0;
    skills.dataProvider = gains.skills.map((code) => ({ code, showSkillType: false }));
  }

  /** Names the next step, and what it costs. */
  private drawStep(): void {
    const { target, ui: { lb_step, btn_up, btn_material } } = this;
    btn_up.node.active = !!target;
    btn_up.awaitsReplies = target?.step !== ReformStep.Level;
    btn_material.node.active = target?.step === ReformStep.Section;
    if (!target) {
      lb_step.string = i18n("请选择物品");
      return;
    }
    if (target.step === ReformStep.Section) return this.drawBreak(target);
    const isStar = target.step === ReformStep.Star;
    lb_step.string = isStar ? i18n`阶段${NUMERALS[target.star]}突破` : target.title;
    btn_up.string = isStar ? i18n("突 破") : i18n("改 造");
    btn_up.setCost(this.costs, BTN_COLOR.YELLOW);
  }

  private drawBreak(target: TransformTarget): void {
    const { lb_step, btn_up, material, chosenMark, addMaterial, lb_material } = this.ui;
    const chosenCount = this.chosenCopies.size;
    const neededCount = target.need.count;
    lb_step.string = i18n("阶段突破");
    btn_up.string = i18n("突 破");
    btn_up.cost = null;
    btn_up.color = chosenCount >= neededCount ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    const [firstCopy] = this.chosenCopies;
    material.isShowNumLabel = false;
    material.loader = target.materials.find(({ copy }) => copy === firstCopy)?.loader ?? null;
    chosenMark.active = chosenCount > 0;
    UIUtils.showPlus(addMaterial, !chosenCount, { blinks: target.hasMaterials });
    lb_material.string = `${chosenCount}/${neededCount}`;
    lb_material.node.color = chosenCount >= neededCount ? 0x00ff00 : 0xff6062;
  }

  // Selection

  private chooseTarget(): void {
    openScreen(ToyTransformSelectView, {
      title: i18n("聚能改造"),
      notice: NoticeType.MagicalTransformSelectViewTab,
      candidates: transformable,
      tips: CHOICE_TIPS,
      onClick: (target: TransformTarget) => {
        this.chosenCopies = new Set();
        chooseTarget(target);
        this.updateTarget();
      },
    });
  }

  private chooseMaterials(): void {
    const { target, chosenCopies: chooseMap } = this;
    if (!target) return;
    const onMapUpdate = (chosen: ReadonlySet<string>): void => {
      this.chosenCopies = chosen;
      this.draw();
    };
    openScreen(MagicTranSelectView, { target, chooseMap, needNum: target.need.count, onMapUpdate });
  }

  // The next step

  private get costs(): readonly Triple[] {
    const { target } = this;
    const next = target?.step === ReformStep.Star ? target.starRow(target.star + 1) : target?.levelRow(target.level + 1);
    return next?.costs ?? [];
  }

  private takeNextStep(): void {
    const { target } = this;
    if (!target) return;
    if (target.step === ReformStep.Section) return this.startBreak(target);
    if (!EntityDataLoader.Ins.checkEnough(this.costs, true)) return;
    if (target.step === ReformStep.Star) target.upStar();
    else target.upLevel();
  }

  private startBreak(target: TransformTarget): void {
    const { chosenCopies } = this;
    if (!chosenCopies.size) return PopMgr.Ins.show(i18n("请选择突破道具"));
    if (!target.isTrained(chosenCopies)) return target.upSection(chosenCopies);
    const commonTips = i18n("确定消耗已进行过培养的神器作为本次突破消耗吗？【已消耗的神器升级培养材料会100%返还】");
    askFirst({ commonTips, cb: true, source: "MagicalTransformUpSectionTips" }, () => target.upSection(chosenCopies));
  }

  private onLevel(_event: number, [_reply, [uuid]]: EventArgs): void {
    if (uuid !== this.target?.uuid) return;
    this.updateTarget();
    this.strike();
    this.flash("ui_gzcg_02");
  }

  /** The screen is updated after the animations. */
  private onBreak(_event: number, [reply, [uuid]]: EventArgs): void {
    const { target: before, ui: { blocker } } = this;
    const target = currentTarget();
    if (!before || !target || uuid !== before.uuid) return;
    this.refund = EntityDataParser.Ins.getRewardFromSClientReward(reply.clientReward).rewardList;
    this.chosenCopies = new Set();
    blocker.active = true;
    const showResult = (): void => {
      blocker.active = false;
      const done = (): void => this.endBreak();
      const finish = (): void => openThen(ToyTransformFinishView, { target }, done);
      openThen(ToyTransformBreakView, { before, target }, target.step === ReformStep.Done ? finish : done);
    };
    this.strike(() => this.flash("ui_tpcg", showResult));
  }

  private endBreak(): void {
    this.showRefund();
    if (this.root.activeInHierarchy) this.updateTarget();
  }

  private showRefund(): void {
    const entityList = this.refund;
    this.refund = undefined;
    if (entityList?.length) openScreen("CommonRewardView", { entityList });
  }

  private swingArm(): void {
    const { arm } = this.ui;
    stopTweens(arm);
    arm.angle = 0;
    tween(arm).to(1.2, { angle: 5 }, { ease: ease.inOutSine }).to(1.2, { angle: 0 }, { ease: ease.inOutSine }).repeat().start();
  }

  private strike(done?: () => void): void {
    const { arm } = this.ui;
    stopTweens(arm);
    arm.angle = 0;
    const goOn = (): void => {
      this.swingArm();
      done?.();
    };
    tween(arm).to(0.12, { angle: 24 }).to(0.08, { angle: -28 }).to(0.2, { angle: 0 }).call(goOn).start();
  }

  private flash(model: string, done?: () => void): void {
    const { charge } = this.ui;
    this.stopLight();
    charge.source = "toyTransform/new_spine/ui_guangxiao/ui_wanjugaizao";
    charge.restart("ui_wanjugaizao");
    this.stopLight = burstOfLight(this.ui, model, 0, done);
  }
}
