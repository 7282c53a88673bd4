import { GuideFlowLO, GuidePlotLO, GuideStepLO } from "@/config/guide";
import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { registerGame } from "@/core/view/running";
import { inRect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import { isCalm, isGuideForcing, isGuideHinting, isHomeCovered, notePopUp } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { isStoryDue } from "../hangup/FightPause";
import { HangUpModule } from "../hangup/HangUpModule";
import { LoginCacheVo } from "../login/LoginCacheVo";
import { StoryMgr, StoryMgrEventType } from "../story/StoryMgr";
import { guideParser } from "./guideConditions";
import { openSceneModel } from "./GuideOpenView";
import { GuideStepVo, GuideType } from "./GuideStepVo";

export enum GuideModuleEventType {
  /** The progress has arrived. */
  Inited = 0,
  /** Another step is shown, or none. */
  Update = 1,
  /** Carries the name of a screen that has opened. */
  PanelOpenCountUpdate = 2,
  LockUpdate = 3,
}

/** Things that a step can lock. */
export enum GuideLockTypes {
  CrystalViewRoll = 1,
}

/** Entry in the progress that stands for every flow. */
const SKIP_FLAG = "GUIDE_SKIP_ALL";
/** Seconds between two checks for the step to show. */
const CHECK_SECONDS = 0.25;

/** Id of the only flow that taps elsewhere can't end. */
const FIRST_FIGHT_FLOW = 1;
/** Number of taps elsewhere that ends a flow with hints. Taps within some seconds count as one. */
const TAPS_ELSEWHERE = { limit: 12, seconds: 5 };

/** Tutorial data of a player on the device. */
class GuideCacheInfo {
  openSceneRecord: number[] = [];
  /** Number of taps elsewhere, by flow. */
  passed: Record<string, number> = {};
  /** Ids of the stories that the player has seen. */
  told: number[] = [];
  /** How often each screen has opened. */
  panelOpenCount: Record<string, number> = {};
}

/** Runs the tutorial. */
@MVCRegister
export class GuideModule extends BaseModule {
  static get Ins(): GuideModule {
    return ins(GuideModule);
  }

  declare readonly events: Carries<GuideModuleEventType, { [GuideModuleEventType.PanelOpenCountUpdate]: [view: string] }>;

  curStep: GuideStepVo | undefined;
  /** Ids of the finished flows. */
  private finishedFlows = new Set<string>();
  /** Finished flows that the server may not know yet. */
  private readonly unreportedFlows = new Set<string>();
  private readonly _expressParser = guideParser({
    /** Whether the player has opened a screen and left it again. */
    visited: ([view = ""]: string[]) => this.panelOpenCount(view) > 0 && !UIMgr.Ins.isOpenAndShowed(view),
    told: ([story = 0]: number[]) => this.hasSeenStory(story),
    finish: ([id = 0]: number[]) => this.finish(id),
    isFinished: ([id = 0]: number[]) => this.finishedFlows.has(String(id)),
  });
  private _lockFlags = 0;
  private timer = 0;
  /** Id of the step that applied at the last check. */
  private lastStepId: number | undefined;
  private lastTapElsewhere = 0;

  /** Whether the player has turned the tutorial off on the login screen. */
  get isSkip(): boolean {
    return LoginCacheVo.read().skipGuide === 2;
  }

  override onPlayerData({ guideInfo }: LoginData): void {
    this.updateGuideInfo(guideInfo);
  }

  override onEnterGame(): void {
    UIMgr.Ins.addListener(UIEventType.Close, (_event, [name, hasFailed]) => {
      if (name === "GuideView" && hasFailed) this.stop();
    }, this);
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this.onViewOpenAnimationHandler, this);
    this.timer = TimeMgr.Ins.callInterval(CHECK_SECONDS, () => this.tiggerCheck());
    // Only a finished story counts as seen. An interrupted one is shown again.
    StoryMgr.Ins.addListener(StoryMgrEventType.StoryEnd, (_event, [story]) => {
      if (this.hasSeenStory(story)) return;
      this.cacheData(GuideCacheInfo).told.push(story);
      this.saveCacheData();
    }, this);
    // Nothing else opens by itself before a story that is due, or still loading.
    registerGame(() => this.isStoryDue || StoryMgr.Ins.isStroyPlaying());
  }

  updateGuideInfo(info = ""): void {
    this.finishedFlows = new Set([...info.split(",").filter(Boolean), ...this.unreportedFlows]);
    if (this.unreportedFlows.size) this.sendProgress();
    this.dispatchEvent(GuideModuleEventType.Inited);
  }

  panelOpenCount(view: string): number {
    return this.cacheData(GuideCacheInfo).panelOpenCount[view] ?? 0;
  }

  private onViewOpenAnimationHandler(_event: number, [view]: [string]): void {
    this.cacheData(GuideCacheInfo).panelOpenCount[view] = this.panelOpenCount(view) + 1;
    this.saveCacheData();
    this.dispatchEvent(GuideModuleEventType.PanelOpenCountUpdate, view);
  }

  // Steps

  /** Shows the step that applies now: the last one of the first flow that has any. */
  tiggerCheck(): void {
    const flows = this.flows;
    if (!flows.length) return this.stop();
    try {
      for (const { id, done } of flows) if (this.checkAllCondition(done)) this.finish(id);
      const step = this.nextStep;
      // Waits for a second check, as a condition may hold for just a moment while a screen opens.
      this.show(step?.id === this.lastStepId ? step : undefined);
      this.lastStepId = step?.id;
    } catch (error) {
      // A broken tutorial mustn't stop the game.
      this.logError("guide", error);
      this.stop();
    }
  }

  runOperation(expression: string): unknown {
    return expression ? this._expressParser.run(expression) : undefined;
  }

  checkAllCondition(expression: string): unknown {
    return this.runOperation(expression);
  }

  /** Returns a step's target if it's visible on the screen. */
  targetOf({ target }: GuideStepVo): Node | undefined {
    const node = this.runOperation(target) as Node | undefined;
    if (!node?.isValid || !node.activeInHierarchy) return undefined;
    const { x, y, width, height } = node.worldRect;
    const middle = { x: x + width / 2, y: y + height / 2 };
    // The target may be scrolled out of its list.
    for (let parent = node.parent; parent; parent = parent.parent) {
      if (parent.clips && !inRect(middle, parent.worldRect)) return undefined;
    }
    return inRect(middle, UIMgr.Ins.getLayer(UILayerType.ExtGame).worldRect) ? node : undefined;
  }

  /** Runs the step's operation after the player has touched its target. */
  onTargetTouched({ operation }: GuideStepVo): void {
    this.runOperation(operation);
  }

  /** Counts a tap elsewhere. Enough of them end the flow. */
  countTapElsewhere(step: GuideStepVo): void {
    const now = TimerManager.Ins.getServerTime();
    if (step.flowId === FIRST_FIGHT_FLOW || now < this.lastTapElsewhere + TAPS_ELSEWHERE.seconds) return;
    this.lastTapElsewhere = now;
    const { passed } = this.cacheData(GuideCacheInfo);
    passed[step.flowId] = (passed[step.flowId] ?? 0) + 1;
    this.saveCacheData();
    if (passed[step.flowId]! >= TAPS_ELSEWHERE.limit) this.skip(step);
  }

  /** Ends a flow early. */
  skip({ flowId }: GuideStepVo): void {
    this.finish(flowId);
    this.show(undefined);
  }

  isLock(flag: GuideLockTypes): boolean {
    return (this._lockFlags & flag) !== 0;
  }

  private get flows(): GuideFlowLO[] {
    if (this.isSkip || this.finishedFlows.has(SKIP_FLAG)) return [];
    return GuideFlowLO.rows.filter(({ id }) => !this.finishedFlows.has(String(id)));
  }

  private get nextStep(): GuideStepVo | undefined {
    // Stories only begin on the main screen, and not during a forced step.
    const canTellStory = this.curStep?.guideType !== GuideType.Forced && !isHomeCovered();
    for (const flow of this.flows) {
      const step = this.stepOf(flow);
      if (step && (!step.storyID || (canTellStory && !this.hasSeenStory(step.storyID)))) return step;
    }
    return undefined;
  }

  private stepOf({ id, steps }: GuideFlowLO): GuideStepVo | undefined {
    const rows = GuideStepLO.rows.filter((row) => steps.contains(row.id)).reverse();
    const flowSteps = rows.map((row) => new GuideStepVo().update(id, row));
    return flowSteps.find((step) => this.checkAllCondition(step.condition) && this.targetOf(step));
  }

  private show(step: GuideStepVo | undefined): void {
    if (step?.storyID) {
      // Waits until the player stops tapping, as a tap would skip text, and until no banner is shown.
      if (isCalm() && !UIMgr.Ins.isOpen("CommonEffectView")) return this.playStory(step.storyID);
      step = undefined;
    }
    if (step?.id === this.curStep?.id) return;
    this.curStep = step;
    this.lock(step?.lockID ?? 0);
    if (step) openScreen("GuideView", step, UILayerType.ExtGame);
    else UIMgr.Ins.close("GuideView", true);
    this.dispatchEvent(GuideModuleEventType.Update);
  }

  /** The step that applies now, shown or not. */
  private get dueStep(): GuideStepVo | undefined {
    try {
      return this.timer ? this.nextStep : undefined;
    } catch {
      return undefined;
    }
  }

  get isStoryDue(): boolean {
    return HangUpModule.Ins.isBetweenFights && !!this.dueStep?.storyID;
  }

  /** Whether a forced step applies, even if its finger is hidden for a moment. */
  get isForced(): boolean {
    return this.dueStep?.guideType === GuideType.Forced;
  }

  private hasSeenStory(story: number): boolean {
    return this.cacheData(GuideCacheInfo).told.includes(story);
  }

  private playStory(story: number): void {
    notePopUp();
    StoryMgr.Ins.playStory(story);
  }

  private lock(flags: number): void {
    if (flags === this._lockFlags) return;
    this._lockFlags = flags;
    this.dispatchEvent(GuideModuleEventType.LockUpdate);
  }

  private finish(id: number): void {
    this.finishedFlows.add(String(id));
    this.unreportedFlows.add(String(id));
    this.sendProgress();
    if (!this.flows.length) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.FinishGuide);
  }

  private sendProgress(): void {
    const sentFlows = [...this.unreportedFlows];
    LoginGameProxy.Ins.SetGuideInfoRequest({ guideInfo: [...this.finishedFlows].join() }).whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) return;
      for (const id of sentFlows) this.unreportedFlows.delete(id);
    });
  }

  private stop(): void {
    TimeMgr.Ins.remove(this.timer);
    this.timer = 0;
    this.show(undefined);
  }

  // Opening scenes

  /** Whether the player has seen an opening scene on this device. */
  hasPlayOpenScene(scene: number): boolean {
    return this.cacheData(GuideCacheInfo).openSceneRecord.includes(scene);
  }

  /** The models of an opening scene; none for a scene without a story. */
  getOpenSceneResPath(scene: number): string[] {
    return animationsOf(scene).map(openSceneModel);
  }

  /** Plays an opening scene after a delay, then calls back; at once when there is nothing to see. */
  playOpenScene(scene: number, delay: number, done: () => void): void {
    const names = animationsOf(scene);
    if (this.isSkip || this.hasPlayOpenScene(scene) || !names.length) return done();
    const onClose = (hasFailed?: boolean): void => {
      if (!hasFailed) {
        this.cacheData(GuideCacheInfo).openSceneRecord.push(scene);
        this.saveCacheData();
      }
      done();
    };
    TimeMgr.Ins.callLater(delay, () => {
      UIMgr.Ins.whenClosed("GuideOpenView", onClose);
      openScreen("GuideOpenView", names, UILayerType.ExtGame);
    });
  }
}

/** Returns the names of an opening scene's animations, each once. */
function animationsOf(scene: number): string[] {
  const { rows } = GuidePlotLO;
  const start = rows.findIndex((row) => row.scene === scene);
  if (start < 0) return [];
  const end = rows.findIndex((row, i) => i > start && row.scene !== scene);
  const sceneRows = rows.slice(start, end < 0 ? undefined : end);
  return [...new Set(sceneRows.map(({ name }) => name))];
}

isStoryDue.fill(() => GuideModule.Ins.isStoryDue);
isGuideForcing.fill(() => GuideModule.Ins.isForced);
isGuideHinting.fill(() => GuideModule.Ins.curStep?.guideType === GuideType.Hint);
