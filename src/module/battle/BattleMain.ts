import { ConstLO } from "@/config/preload";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import {
  EAttrType_Battle_Enum as Attr, type EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType,
} from "@/proxy/proto/BattleProto";
import { AI_TORCH_ENTITY_ID, BATTLE_DEFAULT_TIME_SCALE, BattleAIMode, BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import type { BattleRes, BattleUserCmdResVo, IBattleAgency } from "@/rules/battle/IBattleAgency";
import { actionsOf } from "@/rules/battle/rounds";
import { idleTables } from "@/rules/idleTables";
import { BattleAI } from "./ai/BattleAI";
import { BattleMgr } from "./BattleMgr";
import { BattleModule, BattleModuleEventType } from "./BattleModule";
import { BattleScene } from "./BattleScene";
import { battleSpeed } from "./battleSpeed";
import { BattleUserCmdMgr, type BattleUserCmdVo, type TorchChange } from "./BattleUserCmdMgr";
import { type IBattleScene, NoBattleScene } from "./IBattleScene";
import { placeEntities, teamRecords } from "./utils/entityRecords";
import type { BattleCustomParamsVo } from "./vos/BattleCustomParamsVo";
import { BattleData } from "./vos/BattleData";
import type { BattleEntityData } from "./vos/BattleEntityData";
import { BattleResTypes, BattleResVo } from "./vos/BattleResVo";
import type { BattleTeamData } from "./vos/BattleTeamData";
import type { BattleVo } from "./vos/BattleVo";

/** Seconds between the last blow and the result. */
const END_PAUSE = 1;
/** Seconds that a battle waits for its models to load. Then it begins without those that are missing. */
const PATIENCE = 3;
/** Frequency of a torch without a dish, as in the tables of dishes. */
const TORCH_FREQUENCE = 10;

/** Returns the seconds between two rounds that the server has resolved. */
function roundPause(): number {
  const milliseconds = Number.parseFloat(ConstLO.get("BattleRoundDelay")?.constValue ?? "");
  return Number.isNaN(milliseconds) ? 1 : milliseconds / 1000;
}

/** Plays a battle from the server's rounds, the client's simulation, or both. */
@RefClass
export class BattleMain extends BaseComponent implements IBattleAgency {
  readonly battleStatus = new BattleData();
  teams = new List<BattleTeamData>();
  entities = new List<BattleEntityData>();
  private battle: BattleVo | undefined;
  private _scene: IBattleScene | undefined;
  private inBattle = false;
  /** Seconds left to wait for loading; 0 once the battle has begun. */
  private loadingSecondsLeft = 0;
  /** Everything is queued. The battle ends once it has been shown. */
  private willEnd = false;
  /** Results are computed without being shown. */
  private isSkipping = false;
  private torchSpeed = 1;
  private localSpeed = 1;
  private lastResultId = 0;

  get battleUUID(): string {
    return this.battle?.uuid ?? "";
  }

  get isBackground(): boolean {
    return this.scene.isBackground;
  }

  set isBackground(value: boolean) {
    this.scene.isBackground = value;
  }

  private get scene(): IBattleScene {
    return (this._scene ??= this.getComponent(BattleScene) ?? new NoBattleScene());
  }

  private get battleAI(): BattleAI {
    return this.getComponent(BattleAI) ?? this.node.addComponent(BattleAI);
  }

  override onDestroy(): void {
    this.clear();
  }

  setBattleUUID(uuid: string): void {
    this.clear();
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (!battle) return;
    this.battle = battle;
    this.inBattle = true;
    this.procressBattle(battle);
    this.loadingSecondsLeft = PATIENCE;
    if (!(this.scene instanceof NoBattleScene)) return;
    this.onRenderReady();
    this.skip();
  }

  /** Despite its name: whether a battle is being played. */
  isBattleEnd(): boolean {
    return this.inBattle;
  }

  /** Whether its models are still loading. */
  get isLoading(): boolean {
    return !!this.battle && this.loadingSecondsLeft > 0;
  }

  clear(): void {
    this.battle = undefined;
    this.scene.listener = undefined;
    this.battleAI.stop();
    this.inBattle = false;
    this.willEnd = false;
    this.scene.clear();
  }

  setTimeScale(scale: number): void {
    this.battleAI.setTimeScale(scale);
    this.scene.setTimeScale(scale);
  }

  /** Speeds up idle battles by a factor, for developers. */
  setLocalSpeedMul(factor: number): void {
    this.localSpeed = factor;
    this.setTimeScale((battleSpeed() || this.torchSpeed) * factor);
  }

  /** Battles can't be paused. */
  pause(): void {
    this.log("点击暂停按钮");
  }

  /** Resolves the rest of the battle at once. One that waits for the player's taps can't be skipped. */
  skip(): void {
    const { battle, battleAI } = this;
    if (!this.inBattle || battle?.aiMode === BattleAIMode.GUIDE) return;
    if (this.loadingSecondsLeft) this.onRenderReady();
    this.scene.skip();
    this.isSkipping = true;
    if (battle?.aiMode === BattleAIMode.NORMAL) {
      const world = battleAI.world!;
      while (!world.isEnd) world.procress(1);
    }
    this.isSkipping = false;
  }

  override update(dt: number): void {
    const { battle } = this;
    if (!battle) return;
    if (this.isLoading) this.waitForModels(dt);
    if (this.isLoading) return;
    const commands = BattleUserCmdMgr.Ins.getCmdList(battle.battleType);
    if (commands.length) {
      BattleUserCmdMgr.Ins.clear(battle.battleType);
      this.processUserCmds(commands);
    }
    if (this.inBattle && this.willEnd && this.scene.isDone) this.onFinish(battle);
  }

  // Setting up the scene

  procressBattle(battle: BattleVo): void {
    const params = BattleModule.Ins.getCustomParamsByBattleUUID(battle.uuid);
    this.updateStatus(battle, params);
    const { teams, members } = teamRecords(battle);
    this.teams = List.of(teams);
    this.entities = List.of([...members, ...battle.aiEntitys]);
    placeEntities(battle, members, params?.enterType);
    this.log("重新设置数据");
    this.scene.setData(battle, this.battleStatus, this.teams, this.entities);
  }

  private updateStatus(battle: BattleVo, { bossHpInfo, bossTips = "" }: BattleCustomParamsVo = {}): void {
    const { uuid, battleType, posConfigType, maxRound } = battle;
    const background = battleType === BattleType.EBattleTypeHangUpSystem ? BattleModule.Ins.setHangUpBattleBGByAtivity() : "";
    this.battleStatus.reset();
    Object.assign(this.battleStatus, {
      uuid, battleType, posConfigType, maxRound, bossTips,
      bgPath: background || battle.bgPath || (BattleModule.Ins.getConfig(battleType)?.bgPath ?? ""),
      boosName: bossHpInfo?.name ?? "",
      bossIcon: bossHpInfo?.icon ?? "",
    });
  }

  // Playing

  private waitForModels(dt: number): void {
    this.loadingSecondsLeft = Math.max(0, this.loadingSecondsLeft - dt);
    if (!this.loadingSecondsLeft || this.scene.isReady) this.onRenderReady();
  }

  onRenderReady(): void {
    this.loadingSecondsLeft = 0;
    if (this.battle) this.onWillPlay(this.battle);
  }

  onWillPlay(battle: BattleVo): void {
    this.log("正式开始");
    this.scene.playEntry(BattleModule.Ins.getCustomParamsByBattleUUID(battle.uuid));
    if (battle.aiMode !== BattleAIMode.NONE) this.playOnAI(battle);
    if ([BattleAIMode.NONE, BattleAIMode.ONLY_TORCH].includes(battle.aiMode)) this.playOnServerRes(battle);
  }

  playOnServerRes(battle: BattleVo): void {
    const pause = roundPause();
    for (const { round = 0, results } of battle.rounds) {
      this.scene.startRound(round);
      for (const action of actionsOf(results ?? [])) this.scene.playAction(this.actionToShow(action, BattleResTypes.Skill));
      this.scene.endRound(round, pause);
    }
    this.onWillFinish();
  }

  playOnAI(battle: BattleVo): void {
    const battleAI = this.battleAI;
    for (const entity of this.entities) {
      battleAI.addEntity(entity);
      if (entity.entityId === AI_TORCH_ENTITY_ID) this.updateTorchInfo(entity.code, entity.enable, entity.entityId, entity.emoji);
    }
    battleAI.init(this, battle.aiMode, battle.uuid, battle.maxRound);
    this.scene.listener = battleAI;
    battleAI.play();
  }

  /** Applies the torch's dish, which also sets the battle's speed. */
  updateTorchInfo(code: number, enabled: boolean, entityId: number, emoji = 0): void {
    const turret = idleTables(this.battle?.battleType).Turret.get(code);
    const isOn = enabled && !!turret;
    this.scene.setEntityEnable(entityId, isOn);
    this.torchSpeed = turret ? turret.speed / 100 : 1;
    this.setLocalSpeedMul(this.localSpeed);
    this.battleAI.autoAttack(isOn);
    if (turret) this.battleAI.setTorchSkill(entityId, turret.skill);
    this.battleAI.setTorchInterval(BATTLE_DEFAULT_TIME_SCALE / (turret?.frequence ?? TORCH_FREQUENCE));
    this.battleAI.setEmoji(emoji);
  }

  processUserCmds(commands: readonly BattleUserCmdVo[]): void {
    for (const { type, args } of commands) {
      if (type === BattleUserCmdType.TORCH_ATTACK) this.battleAI.attack(args.pos);
      else this.changeTorch(args);
    }
  }

  private changeTorch({ entityID, attack, code, emoji }: TorchChange): void {
    this.battleAI.resetEntityInitAttr(entityID, Attr.Atk, attack);
    const torch = this.entities.getArray().find(({ entityId }) => entityId === entityID);
    if (torch) torch.emoji = emoji;
    this.updateTorchInfo(code, torch?.enable ?? true, entityID, emoji);
  }

  // Called by the client's simulation

  startOneRound(round: number): void {
    if (!this.isSkipping) this.scene.startRound(round);
  }

  pushBattleRes(results: readonly BattleRes[]): void {
    const [{ sourceId = 0, skillId = 0 } = {}] = results;
    if (this.isSkipping) this.battleAI.onSkillDone(sourceId, skillId);
    else this.scene.playAction(this.actionToShow(results, BattleResTypes.SkillAI));
  }

  pushSyncBattleRes(results: readonly BattleRes[]): void {
    if (!this.isSkipping) this.scene.playInParallel(this.actionToShow(results, BattleResTypes.SkillAI));
  }

  pushBattleCmdRes(result: BattleRes, command: BattleUserCmdResVo, isSham: boolean): void {
    if (this.isSkipping) return;
    const shot = this.toShow(result, BattleResTypes.Cmd);
    shot.cmdVo = command;
    shot.isSham = isSham;
    if (isSham) shot.battleUUID = "";
    this.scene.playCommand(shot);
  }

  endEndRound(round: number): void {
    if (!this.isSkipping) this.scene.endRound(round, 0);
  }

  battleEnd(result: Result, lives: ReadonlyMap<number, number>): void {
    const { battle } = this;
    if (!battle) return;
    battle.result = result;
    battle.entityLifeResult.clear();
    for (const [id, life] of lives) battle.entityLifeResult.add(id, life);
    this.onWillFinish();
  }

  /** Called when everything is queued. The battle ends once it has been shown. */
  onWillFinish(): void {
    const { delayEnd = 0 } = BattleModule.Ins.getCustomParamsByBattleUUID(this.battleUUID)?.args ?? {};
    this.scene.wait(Math.max(0, END_PAUSE + delayEnd));
    this.willEnd = true;
  }

  private onFinish({ uuid }: BattleVo): void {
    this.inBattle = false;
    this.willEnd = false;
    BattleModule.Ins.dispatchEvent(BattleModuleEventType.OneBattleOver, uuid);
    BattleMgr.Ins.showBattleResulet(uuid);
  }

  private actionToShow(results: readonly BattleRes[], type: BattleResTypes): BattleResVo[] {
    return results.map((result) => this.toShow(result, type));
  }

  private toShow(result: BattleRes, type: BattleResTypes): BattleResVo {
    this.lastResultId++;
    const res = new BattleResVo(result, this.lastResultId);
    res.battleUUID = this.battleUUID;
    // Results of buffs keep their type.
    if (res.resType === BattleResTypes.Skill || type === BattleResTypes.Cmd) res.resType = type;
    return res;
  }
}
