import { SummonerEmojiLO } from "@/config/summoner";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";
import { openScreen } from "@/module/common/openScreen";
import { type IdleLoop, loopOf } from "@/module/hangup/IdleLoop";
import { HorseEventType, HorseModule } from "@/module/horse/HorseModule";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BattleBaseModel, IDLE } from "./BattleBaseModel";

const ATTACK = "gongji";
/** Position and scale of each vehicle under the trainer. */
const HORSES: Record<number, { x: number; y: number; scale: number }> = {
  190010001: { x: 0, y: 30, scale: 0.5 },
  190020001: { x: 0, y: 30, scale: 0.5 },
  190030001: { x: -15, y: 35, scale: 0.5 },
  190040001: { x: 0, y: 30, scale: 0.5 },
  190050001: { x: 10, y: 10, scale: 0.5 },
  190060001: { x: 0, y: 30, scale: 0.5 },
};
/** Height of a trainer on a vehicle. */
const RIDING = 30;

/** The player's trainer in idle battles. He throws fire at the enemies: at each tap, and by himself while fed. */
@RefClass
export class BattleTorchModel extends BattleBaseModel {
  horseLow: GameSpine | null = null;
  horseHight: GameSpine | null = null;
  btn: GameButton | null = null;
  food_pop_btn: GameButton | null = null;
  food_pop_icon: GameSprite | null = null;
  lb_rate: GameLabel | null = null;
  lb_time: GameLabel | null = null;
  private _auto = false;
  private _showCD = false;
  /** Seconds until the time that is left is drawn anew. */
  private _upcd = 1;
  private _hasAddListener = false;
  private _loopAction = IDLE;
  /** Code of the emoji above the trainer. */
  private face = 0;

  override onEnter(): void {
    this._auto = false;
    for (const button of [this.btn, this.food_pop_btn]) if (button) this.onPress(button, this.onClick);
    this.listen(HorseModule.Ins, HorseEventType.summonerWear, this._updateHorse);
    this.undo(() => (this._hasAddListener = false));
  }

  override onExit(): void {
    for (const part of [this.food_pop_btn, this.food_pop_icon]) if (part) stopTweens(part.node);
  }

  override onDataChanged(): void {
    const isNew = this.updateModel();
    this.updatePosition();
    const { model, data, idleLoop } = this;
    if (model) Object.assign(model.node, { scaleX: data.modelScale * data.direction, scaleY: data.modelScale });
    // In the preview of faces, taps have no effect: he is fed only in idle battles.
    for (const button of [this.btn, this.food_pop_btn]) if (button) button.enabled = !!idleLoop;
    this.updateAuto(isNew);
    if (data.emoji !== this.face) this.updateTip();
    if (this._hasAddListener || !idleLoop || !this.enabledInHierarchy) return;
    this._hasAddListener = true;
    const { HangupTorchItemChanged, TurretInfoUpdate } = idleLoop.eventTypes;
    this.listen(idleLoop, HangupTorchItemChanged, this.updateTip);
    this.listen(idleLoop, TurretInfoUpdate, this.updateCD);
    this._updateHorse();
  }

  override completeHandler(): void {
    this._updateHorse();
    this.updateTip();
  }

  override update(dt: number): void {
    if (!this._showCD) return;
    this._upcd -= dt;
    if (this._upcd < 0) this.showCD();
  }

  /** Returns to the looping animation. */
  override playComplete(): void {
    this.playArction(this._loopAction, true);
  }

  override playAction(action: string, loop = false, force = false, pace = 1): void {
    // While the throwing animation loops, single shots don't need one.
    if (this._auto && !loop) return;
    this.playArction(action, loop, force, pace);
  }

  /** Called when the torch is fed or goes out. */
  updateAuto(force = false): void {
    const { enable } = this.data;
    if (enable === this._auto && !force) return;
    this._auto = enable;
    this._loopAction = enable ? ATTACK : IDLE;
    this.playArction(this._loopAction, true);
    this.updateTip();
    this.showCD();
  }

  updateCD(): void {
    const { data } = this;
    const turret = this.getCurTurret();
    if (!data || !turret) return;
    data.endTime = turret.endDt ?? 0;
    this.showCD();
    if (data.enable || !this._showCD) return;
    if (this.idleLoop!.torchFights) data.enable = true;
    this.updateAuto(true);
  }

  getCurTurret(): { code?: number; endDt?: number } | undefined {
    return this.idleLoop?.challengeInfo?.turretList;
  }

  private get idleLoop(): IdleLoop | undefined {
    return loopOf(this.data?.battleType);
  }

  /** Plays an animation of the trainer. Unlike `playAction`, it also does so while he throws by himself. */
  private playArction(action: string, loop: boolean, force = false, pace = 1): void {
    const entry = this.model?.play(action, loop, force || !loop, 0.15);
    if (entry) entry.timeScale = pace;
  }

  /** Shows how long he is still fed, or nothing. */
  private showCD(): void {
    const wasFed = this._showCD;
    const isFed = this.data.endTime > TimerManager.Ins.getServerTime();
    this._showCD = isFed;
    if (isFed) {
      this.updateTime();
    } else {
      for (const label of [this.lb_time, this.lb_rate]) if (label) label.string = "";
    }
    if (isFed !== wasFed) this.updateTip();
  }

  private updateTime(): void {
    this._upcd = 1;
    const remainingSeconds = Math.max(this.data.endTime - TimerManager.Ins.getServerTime(), 0);
    if (this.lb_time) this.lb_time.string = TimerManager.Ins.getFormatBySecond1(Math.ceil(remainingSeconds));
    const speed = this.idleLoop?.tables.Turret.get(this.getCurTurret()?.code ?? 0)?.speed ?? 100;
    if (this.lb_rate) this.lb_rate.string = `x${speed / 100}`;
  }

  /** Shows food above the trainer if he can be fed, otherwise his emoji. */
  private updateTip(): void {
    const { food_pop_btn, food_pop_icon, data } = this;
    if (!food_pop_btn || !food_pop_icon) return;
    this.face = data.emoji;
    const isHungry = !this._showCD && this.idleLoop?.checkHasTorchItem();
    const food = isHungry ? this.idleLoop?.tables.Turret.rows[0]?.cost.entites.get(0) : undefined;
    const face = data.emoji ? SummonerEmojiLO.get(data.emoji)?.icon : undefined;
    food_pop_btn.node.active = !!this.model?.isLoaded && (!!food || !!face);
    food_pop_icon.source = food?.icon ?? (face ? ResPathUtils.getShuzhiPath(face) : "");
    stopTweens(food_pop_icon.node);
    food_pop_icon.node.scale = 1;
    if (food) tween(food_pop_icon.node).to(0.35, { scale: 1.15 }).to(0.35, { scale: 1 }).repeat().start();
  }

  private _updateHorse(): void {
    const { model, horseLow, horseHight } = this;
    if (!model || !horseLow || !horseHight) return;
    const code = HorseModule.Ins.getSummonerHorseCode();
    model.node.y = code ? RIDING : 0;
    HorseModule.Ins.hideSummonerShadow(model, code);
    this.upHorsePos(code);
    HorseModule.Ins.updateHorseModuleByCode(code, horseLow, horseHight);
  }

  private upHorsePos(code: number): void {
    const place = HORSES[code];
    if (!place) return;
    for (const horse of [this.horseLow, this.horseHight]) Object.assign(horse!.node, place);
  }

  private onClick(): void {
    const isOpen = this.idleLoop && UnlockMgr.Ins.checkPass(Feature.HangUpSystemTurret).allow;
    if (isOpen) openScreen("HangupTorchView", { battleType: this.data.battleType! });
  }
}
