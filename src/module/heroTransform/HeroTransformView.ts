import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import type { HeroTransformLO } from "@/config/hero";
import type { Attribute, Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ADV_FUNTION_NAME, BTN_COLOR } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { SECTION_STEPS } from "@/rules/heroTransform";
import { HOUR } from "@/rules/serverZone";
import { ItemDataLoader } from "../bag/ItemEntity";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { HeroUtils } from "../hero/HeroUtils";
import { HeroUpStarAutoExchangePanel } from "../hero/views/HeroUpStarAutoExchangePanel";
import { NoticeMgr } from "../notice/NoticeMgr";
import { TaskModule, TaskModuleEventType } from "../task/TaskModule";
import { burstOfLight } from "./burstOfLight";
import { HeroTransformAttrDetailPanel } from "./HeroTransformAttrDetailPanel";
import { HeroTransformChoosePanel } from "./HeroTransformChoosePanel";
import { HeroTransformEventType as Event, HeroTransformModule, TRANSFORM_ITEM } from "./HeroTransformModule";
import { HeroTransformSkillPanel } from "./HeroTransformSkillPanel";
import { HeroTransformTaskPanel, transformTasks } from "./HeroTransformTaskPanel";
import { HeroTransformUseItemPanel } from "./HeroTransformUseItemPanel";
import { HeroTransformUtil, NUMERALS, PART_NAMES } from "./HeroTransformUtil";
import { HeroTransformBreakView, HeroTransformFinishView } from "./TransformSuccess";

const LIGHT = "heroTransform/new_spine/ui_qugan_dx/ui_chongwugaizao_liuguag";
/** Seconds that a success is shown. */
const SUCCESS_SECONDS = 0.5;

interface PartCell {
  index: number;
  stage: number;
  /** The part is finished for this section. */
  isDone: boolean;
  isNext: boolean;
  /** The wait is over. */
  isReady: boolean;
}

function plateOf({ isDone, isNext }: PartCell): string {
  if (isDone) return "heroTransform/new_ui/cell_done";
  return isNext ? "heroTransform/new_ui/cell_next" : "heroTransform/new_ui/cell_idle";
}

/** The hero under transformation: five parts of the body, then the break into the next section. */
@RefClass
export class HeroTransformView extends bind(BaseView, {
  lb_step: GameLabel,
  resourceBar: ResourceBarComponent,
  model: HeroDynamicModel,
  parts: ListView,
  light: GameSpine,
  glow: GameSpine,
  burst: GameSpine,
  effect: GameSpine,
  blocker: Node,
  btn_choose: GameButton,
  btn_talent: GameButton,
  btn_attr: GameButton,
  btn_task: GameButton,
  time: Node,
  lb_time: TimerComponent,
  btn_item: GameButton,
  btn_transform: ColorCostBtnComponent,
  gains: ListView,
  lb_empty: Node,
  adv: AdvButtonComponent,
}) {
  override skinName = "heroTransform/prefabs/heroTransformView";
  /** Whether the player is still on the screen where the last step was made. */
  private isHere = (): boolean => true;

  override addEvents(): void {
    const { btn_choose, btn_talent, btn_attr, btn_task, btn_item, btn_transform, blocker } = this.ui;
    this.onPress(btn_choose, () => openScreen(HeroTransformChoosePanel));
    this.onPress(btn_attr, () => openScreen(HeroTransformAttrDetailPanel));
    this.onPress(btn_task, () => openScreen(HeroTransformTaskPanel));
    this.onPress(btn_talent, () => openScreen(HeroTransformSkillPanel, { heroUuid: this.hero?.uuid }));
    this.onPress(btn_item, () => {
      if (this.hero) openScreen(HeroTransformUseItemPanel);
    });
    this.onPress(btn_transform, this.transform);
    this.listen(TaskModule.Ins, TaskModuleEventType.TaskUpdate, this.updateTaskDot);
    this.listen(HeroTransformModule.Ins, Event.TransformStepDone, this._onHeroTransform);
    this.listen(HeroTransformModule.Ins, Event.TransformHeroChosen, this._onHeroChoose);
    this.listen(HeroTransformModule.Ins, Event.UpdateTransformInfo, () => {
      // A step's result shows after its success animation.
      if (!blocker.active) this.draw();
    });
    this.listen(blocker, NodeEvent.TouchStart, () => {});
    this.undo(() => {
      blocker.active = false;
    });
  }

  override updateView(): void {
    const { blocker, glow, burst, effect } = this.ui;
    blocker.active = false;
    glow.source = burst.source = effect.source = "";
    const [, hourglass = 0] = ConfigMgr.getConstJson<Triple[]>("TransformHeroReduceTimeItem")?.[0] ?? [];
    this.ui.resourceBar.data = { data: [TRANSFORM_ITEM, hourglass].map((code) => [Entity.EEntityTypeItem, code]) };
    this.draw();
  }

  private get hero(): Hero | undefined {
    return HeroModule.Ins.getHero(HeroTransformModule.Ins.getTransformInfo()?.heroUuid);
  }

  private draw(): void {
    const { hero, ui: { model, lb_step, parts, time, lb_time, btn_transform, btn_talent, btn_attr, light, gains, lb_empty } } = this;
    const level = hero?.transformLevel ?? 0;
    const section = Math.floor(level / SECTION_STEPS);
    const step = level % SECTION_STEPS;
    const next = HeroTransformUtil.getHeroTransformNextCfg(hero?.code, level);
    const { leftTime } = HeroTransformModule.Ins;
    model.node.active = !!hero;
    const path = hero ? HeroDataLoader.of(hero).model : "";
    if (model.model !== path) model.model = path;
    light.repeat("ui_chongwugaizao_liuguag");
    if (!hero) lb_step.string = i18n("请选择改造英雄");
    else lb_step.string = next ? i18n`阶段${NUMERALS[section]}：(${step}/${PART_NAMES.length})` : i18n("英雄改造已完成");
    parts.dataProvider = PART_NAMES.map((_, index): PartCell => {
      const isDone = index < step;
      const isNext = !!next && index === step;
      return { index, stage: isDone ? section + 1 : section, isDone, isNext, isReady: isNext && !leftTime };
    });
    gains.dataProvider = next ? gainsOf(next) : [];
    lb_empty.active = !hero;
    btn_talent.node.active = btn_attr.node.active = !!hero;
    time.active = !!next && leftTime > 0;
    if (time.active) lb_time.setLeftTime(leftTime, this.draw, this);
    btn_transform.node.active = !!next && !leftTime;
    btn_transform.setCost(next && [[Entity.EEntityTypeItem, TRANSFORM_ITEM, next.progress]], BTN_COLOR.YELLOW);
    btn_transform.string = step === PART_NAMES.length ? i18n("突 破") : i18n("改 造");
    this._updateAdv();
    this.updateTaskDot();
  }

  private updateTaskDot(): void {
    const canClaim = transformTasks().some(({ isDone, isTarget }) => isDone && !isTarget);
    NoticeMgr.Ins.setNoticeImg(this.ui.btn_task.node, canClaim, { x: 40, y: 44 });
  }

  /** Transforms the hero. For missing items, offers to exchange universal chips, which only some colours allow. */
  private transform(): void {
    const { uuid, code: heroCode = 0, transformLevel = 0 } = this.hero ?? {};
    const next = HeroTransformUtil.getHeroTransformNextCfg(heroCode, transformLevel);
    if (!next) return;
    const targetItem: Triple = [Entity.EEntityTypeItem, TRANSFORM_ITEM, next.progress];
    const chips = new ItemDataLoader({ type: Entity.EEntityTypeItem, code: HeroUtils.getUniversalChip(heroCode) });
    const canExchange = chips.hasNum > 0 && chips.pool.some(([, code]) => code === TRANSFORM_ITEM);
    this.isHere = stillHere();
    if (EntityDataLoader.Ins.checkEnough([targetItem], !canExchange)) TransformHeroProxy.Ins.TransformHeroRequest({ uuid });
    else if (canExchange) openScreen(HeroUpStarAutoExchangePanel, { heroCode, targetItem, tips: "改造" });
  }

  // Success animations

  private _onHeroTransform(_event: number, [step]: [[number, number]]): void {
    const [kind, level] = (step ?? []) as (number | undefined)[];
    const { hero, ui: { blocker } } = this;
    if (kind === undefined || level === undefined) {
      LogMgr.logError("读取不到必要数据");
      return;
    }
    blocker.active = true;
    this.celebrate(kind, () => {
      blocker.active = false;
      // The hero's new record has arrived by now.
      if (this.isHere()) this.openResultScreen(kind, level, HeroModule.Ins.getHero(hero?.uuid));
      this.draw();
    });
  }

  /** Plays the machine's flash, then a burst of light that stays for a moment. */
  private celebrate(kind: number, done: () => void): void {
    const { effect } = this.ui;
    effect.source = LIGHT;
    this.undo(playOnce(effect, "ui_yxgz_zhongji_jinjie", () => {
      this.undo(burstOfLight(this.ui, kind ? "ui_gzcg_02" : "ui_tpcg", SUCCESS_SECONDS, done));
    }));
  }

  private openResultScreen(kind: number, level: number, hero: Hero | undefined): void {
    const heroUuid = hero?.uuid;
    if (!kind) {
      // Each section raises every part by one stage, one after the other.
      const section = Math.floor(level / SECTION_STEPS);
      const part = level % SECTION_STEPS;
      const partStage = part * SECTION_STEPS + section;
      openScreen(HeroTransformBreakView, {
        heroUuid,
        heroTransformLevel: level,
        preLabel: HeroTransformUtil.getTransformName(partStage),
        nextLabel: HeroTransformUtil.getTransformName(partStage + 1),
        justNextLabel: part === 0,
      });
    } else if (HeroTransformUtil.getHeroTransformNextCfg(hero?.code, level + 1)) {
      openScreen(HeroTransformSkillPanel, { heroUuid });
    } else {
      openScreen(HeroTransformFinishView, { heroInfo: hero });
    }
  }

  private _onHeroChoose(): void {
    const { blocker, effect } = this.ui;
    // The previous hero's success animation is still playing.
    if (blocker.active) return;
    effect.source = LIGHT;
    this.undo(playOnce(effect, "ui_chongwugaizao_chuxian", () => {
      effect.source = "";
    }));
    this.draw();
  }

  // Advertisements

  private _updateAdv(): void {
    const { adv, time } = this.ui;
    const { adReduceProgressTimes = 0, adReduceProgressDt = 0 } = HeroTransformModule.Ins.getTransformInfo() ?? {};
    const limit = ConfigMgr.getConstValue("ADReduceHeroTransformProgressTimes");
    const remaining = limit - adReduceProgressTimes;
    adv.node.active = time.active && remaining > 0 && SDKMgr.Ins.hasAds;
    if (!adv.node.active) return;
    const hours = Math.floor(ConfigMgr.getConstValue("ADReduceHeroTransformTime") / HOUR);
    adv.data = {
      place: ADV_FUNTION_NAME.HeroTransformReward,
      remaining,
      limit,
      nextDt: adReduceProgressDt + ConfigMgr.getConstValue("ADReduceHeroTransformProgressCD"),
      tip: i18n`加速${hours}小时`,
      pauseFirst: true,
      label: i18n`观看(${remaining}/${limit})`,
      waitingText: (duration) => i18n`${duration}后可观看`,
      waitsWithoutTip: true,
    };
  }
}

@RefClass
export class HeroTransformPartItem extends bind(BaseComponent<PartCell>, {
  icon: GameSprite,
  plate: GameSprite,
  glow: GameSpine,
  lb_part: GameLabel,
  lb_stage: GameLabel,
  bar: commonProgressBar,
}) {
  override setData(cell: PartCell): void {
    super.setData(cell);
    const { icon, plate, glow, lb_part, lb_stage, bar } = this.ui;
    const { index, stage, isDone, isNext, isReady } = cell;
    icon.source = `heroTransform/new_ui/part_${index}`;
    plate.source = plateOf(cell);
    glow.node.active = isDone || isReady;
    glow.repeat(isReady ? "ui_chongwugaizao_liuguag" : "ui_chongwugaizao_dian");
    lb_part.string = i18n(PART_NAMES[index]!);
    lb_stage.string = stage ? NUMERALS[stage - 1]! : "-";
    bar.node.active = isNext;
    Object.assign(bar, { maxValue: NUMERALS.length, curValue: stage });
  }
}

/** What the next step adds to an attribute. */
@RefClass
export class HeroTransformViewAttrItem extends bind(BaseComponent<Attribute>, { icon: GameSprite, lb_gain: GameLabel }) {
  override setData(gain: Attribute): void {
    super.setData(gain);
    const [type, value] = gain;
    this.ui.icon.source = GeneralConfig.getAttrIcon(type);
    this.ui.lb_gain.string = `+${GeneralConfig.getAttrValueStr(type, value)}`;
  }
}

function gainsOf({ code, transformLevel, attr }: HeroTransformLO): Attribute[] {
  const before = new Map(HeroTransformUtil.getHeroTransformCurCfg(code, transformLevel - 1)?.attr ?? []);
  return attr.map(([type, value]) => [type, value - (before.get(type) ?? 0)]);
}
