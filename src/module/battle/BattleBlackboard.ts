import type { CameraController } from "@/component/CameraController";
import { BuffResLO } from "@/config/battle";
import { Blackboard } from "@/core/behavior_tree/Blackboard";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { Mathf } from "@/extension/utils/Mathf";
import { PosUtils, type Vec3 } from "@/extension/utils/PosUtils";
import { BattleCampPosType, BattleUpdateFlowFlag as Flag, type DirectionType } from "@/rules/battle/BattleClientDef";
import type { IBattleAIListener } from "@/rules/battle/IBattleAgency";
import { BattleHUD } from "./component/BattleHUD";
import { EffectLayerBtType } from "./effect/BaseEffect";
import { EffectManager } from "./effect/EffectManager";
import { BattleExpressionFuntion } from "./expression/BattleExpressionFuntion";
import { BattlePathUtils } from "./utils/BattlePathUtils";
import { BattleUtils } from "./utils/BattleUtils";
import type { BattleBaseResVo } from "./vos/BattleBaseResVo";
import { BattleData } from "./vos/BattleData";
import type { BattleEntityData } from "./vos/BattleEntityData";
import { BattleResTypes, type BattleResVo } from "./vos/BattleResVo";
import type { BattleTeamData } from "./vos/BattleTeamData";

/** How much of a result has been shown: its part (0 to 1), and that part of its value. */
interface Shown {
  part: number;
  value: number;
}

/** The state of a battle's scene, and what behaviour trees can do in it. */
@RefClass
export class BattleBlackboard extends Blackboard {
  /** Node with the HUD and the effects. */
  hudNode: Node | null = null;
  camera: CameraController | null = null;
  hud: BattleHUD | null = null;
  battleData = new BattleData();
  teamDatas = new Dictionary<number, BattleTeamData>();
  entityDatas = new Dictionary<number, BattleEntityData>();
  private teams = new List<BattleTeamData>();
  private listener: IBattleAIListener | undefined;
  private shownParts = new WeakMap<BattleResVo, Shown>();
  /** Id of the torch's last shown shot, by target. */
  private readonly shots = new Map<number, number>();
  private hits = 0;
  /** Seconds for which the scene stays frozen. */
  private holdSecondsLeft = 0;

  /** Called when a skill has been shown. */
  set aiListener(listener: IBattleAIListener | undefined) {
    this.listener = listener;
  }

  override onLoad(): void {
    this.hud = this.hudNode?.getComponent(BattleHUD) ?? null;
    this.effectMgr = this.hudNode?.getComponent(EffectManager) ?? null;
    BattleExpressionFuntion(this.expressions);
  }

  setData(battle: BattleData, teams: List<BattleTeamData>, entities: List<BattleEntityData>): void {
    this.clear();
    this.battleData = battle;
    this.teams = teams;
    for (const team of teams) this.teamDatas.add(team.camp, team);
    for (const entity of entities) this.entityDatas.add(entity.entityId, entity);
    this.hud?.endBattle();
    this.hud?.updateData(battle);
    this.hud?.updateTeam(teams);
    this.hud?.updateEntities(entities);
  }

  override clear(): void {
    super.clear();
    this.teamDatas.clear();
    this.entityDatas.clear();
    this.shots.clear();
    this.effectMgr?.clear();
    this.holdSecondsLeft = 0;
  }

  override update(dt: number): void {
    if (!this.holdSecondsLeft) return;
    this.holdSecondsLeft = Math.max(0, this.holdSecondsLeft - dt);
    if (this.holdSecondsLeft) return;
    this.hud?.play();
    this.effectMgr?.play();
  }

  // Positions and state

  override getEntityData(entityId: number): BattleEntityData | undefined {
    return this.entityDatas.getValue(entityId);
  }

  override getEntityPos(entityId: number, out?: Vec3): Vec3 {
    return this.place(entityId, this.getEntityData(entityId)?.pos, out);
  }

  override getEntityInitPos(entityId: number, out?: Vec3): Vec3 {
    return this.place(entityId, this.getEntityData(entityId)?.initPos, out);
  }

  override setEntityPos(entityId: number, pos: Vec3): void {
    this.changeEntity(entityId, Flag.POSITION, (data) => PosUtils.Ins.impl(pos, data.pos));
  }

  override getEntityCampPosType(entityId: number): BattleCampPosType {
    const side = BattleUtils.GetCampByID(entityId) === 1 ? BattleCampPosType.Left : BattleCampPosType.Right;
    return this.getEntityData(entityId)?.campPosType ?? side;
  }

  override getEnitiyScale(entityId: number): number {
    return this.getEntityData(entityId)?.scale ?? 1;
  }

  override getEntityLife(entityId: number): number {
    return this.getEntityData(entityId)?.life ?? 0;
  }

  /** Brings an entity into the battle. */
  callEntity(entityId: number): void {
    const data = this.getEntityData(entityId);
    if (!data || data.active) return;
    Object.assign(data, { active: true, visible: true, pos: { ...data.initPos } });
    this.hud?.updateEntities(this.entityDatas.getValues());
  }

  // Entities' looks

  override setEntityVisible(entityId: number, visible: boolean): void {
    this.changeEntity(entityId, Flag.VISIBLE, (data) => (data.visible = visible));
  }

  override setEntityEnable(entityId: number, enable: boolean): void {
    this.changeEntity(entityId, Flag.ALL, (data) => (data.enable = enable));
  }

  override setEntityOpatity(entityId: number, opacity: number): void {
    const node = this.hud?.getEntity(entityId)?.node;
    if (node) node.opacity = opacity;
  }

  override setEntityDirection(entityId: number, direction: DirectionType): void {
    this.changeEntity(entityId, Flag.MODLE, (data) => (data.direction = direction));
  }

  override playAction(entityId: number, action: string, loop?: boolean, force?: boolean, speed?: number): void {
    this.hud?.playAction(entityId, action, loop, force, speed);
  }

  override yellSkill(entityId: number, skillId: number): void {
    this.hud?.yellSkill(entityId, skillId);
  }

  // Results and actions

  override executeRes(result: BattleResVo, part = 1): boolean {
    const shown = this.shownParts.get(result) ?? { part: 0, value: 0 };
    if (part <= shown.part) return false;
    const value = Math.round(result.target.value * part);
    this.shownParts.set(result, { part, value });
    const change = value - shown.value;
    this.showDamage(result, change);
    if (!result.isSham && result.battleUUID === this.battleData.uuid) this.applyResult(result, change, part >= 1);
    return true;
  }

  /** Tells the listener that it may go on after this skill. */
  onSkillDone(entityId: number, skillId: number): void {
    this.listener?.onSkillDone(entityId, skillId);
  }

  override onEnitityBeiginAction(entityId: number): void {
    this.hud?.onEnitityBeiginAction(entityId);
  }

  override onEnitityEndAction(): void {
    this.hud?.onEnitityEndAction();
  }

  override startRecordHit(entityId: number, skillId: number): void {
    this.hud?.startRecordHit(entityId, skillId);
  }

  override finishRecordHit(): void {
    this.hud?.finishRecordHit();
  }

  override playSound(name: string): void {
    this.hud?.playSound(name);
  }

  // Scene and camera

  override getSceneBgPos(): Vec3 {
    return this.hud?.getSceneBgPos() ?? super.getSceneBgPos();
  }

  override setScenePos(pos: Vec3): void {
    this.hud?.setScenePos(pos);
  }

  override shakeCamera(strength: number, seconds: number, times?: number, delay?: number): void {
    if (!this.hud?.isBackground) this.camera?.shakeCamera(strength, seconds, times, delay);
  }

  override get isHeld(): boolean {
    return this.holdSecondsLeft > 0;
  }

  override hold(seconds: number): void {
    if (!this.hud || this.hud.isBackground) return;
    this.holdSecondsLeft = Math.max(this.holdSecondsLeft, seconds / this.getTimeScale());
    this.hud.pause();
    this.effectMgr?.pause();
  }

  override spotlight(entityId: number, seconds: number): void {
    this.hud?.spotlight(entityId, seconds);
  }

  override playBattleStart(): void {
    this.effectMgr?.add(BattlePathUtils.getSkillEffectPath("ready"), { x: 0, y: -100 }, { layer: EffectLayerBtType.Message });
    this.playSound("Battle_Shield");
  }

  override getBattleRound(): number {
    return this.battleData.round;
  }

  override setBattleRound(round: number): void {
    this.battleData.round = round;
    this.hud?.updateData(this.battleData);
  }

  override setTimeScale(scale: number): void {
    super.setTimeScale(scale);
    if (this.hud) this.hud.timeScale = scale;
    if (this.effectMgr) this.effectMgr.timeScale = scale;
  }

  private showDamage({ target, skill }: BattleResVo, change: number): void {
    const { entityId, value, status, buffAccount } = target;
    const { sourceId, effectId, skillId } = skill;
    // Names the shield only if it absorbed all of the damage.
    const buffType = skillId && value ? 0 : (buffAccount?.[0]?.type ?? 0);
    if (change || status || buffType) this.hud?.addDamage(++this.hits, sourceId, entityId, effectId, skillId, change, status, buffType);
  }

  /** Applies a part of a result to its target, which takes its new state with the last part. */
  private applyResult({ id, resType, target }: BattleResVo, change: number, isWhole: boolean): void {
    const { entityId } = target;
    if (resType === BattleResTypes.Cmd) this.shots.set(entityId, id);
    // A shot of the torch may overtake results that are still being shown, and outdate the life that they name.
    const isLifeOutdated = id <= (this.shots.get(entityId) ?? -1);
    this.changeEntity(entityId, Flag.UI_INFO | Flag.BUFF | Flag.COLOR, (data) => {
      const { life: oldLife, anger: oldAnger } = data;
      if (isWhole && target.life <= 0) data.life = 0;
      else if (isWhole && !isLifeOutdated) data.life = target.life;
      else if (!data.isDead) data.life = Mathf.clamp(oldLife + change, 1, data.lifeMax);
      data.isDead = data.life <= 0;
      if (isWhole) {
        data.anger = target.anger;
        data.shield = target.shield;
        this.changeBuffs(data, target);
      }
      this.changeSums(data.camp, data.life - oldLife, data.anger - oldAnger);
    });
  }

  private changeSums(camp: number, life: number, anger: number): void {
    const team = this.teamDatas.getValue(camp);
    if (!team || (!life && !anger)) return;
    team.sumHp += life;
    team.sumAnger += anger;
    this.hud?.updateTeam(this.teams);
  }

  private changeBuffs(data: BattleEntityData, { buffAdd = [], buffRemove = [] }: BattleBaseResVo): void {
    if (!buffAdd.length && !buffRemove.length) return;
    const outdatedIds = new Set([...buffRemove, ...buffAdd.map(({ xId }) => xId)]);
    const newBuffs = buffAdd.map(({ xId = 0, type = 0, value = 0 }) => ({ xId, type, value, config: BuffResLO.get(type) ?? undefined }));
    const oldTypes = new Set(data.buffs.map(({ type }) => type));
    // Names each new kind of buff.
    for (const { type } of newBuffs) if (!oldTypes.has(type)) this.hud?.addDamage(++this.hits, 0, data.entityId, 0, 0, 0, 0, type);
    data.buffs = [...data.buffs.filter(({ xId }) => !outdatedIds.has(xId)), ...newBuffs];
  }

  /** Changes an entity's record, and redraws the parts in `flags`. */
  private changeEntity(entityId: number, flags: number, edit: (data: BattleEntityData) => void): void {
    const data = this.getEntityData(entityId);
    if (!data) return;
    edit(data);
    data.updateFlag |= flags;
    this.hud?.updateEntity(data);
  }

  private place(entityId: number, pos: Vec3 | undefined, out?: Vec3): Vec3 {
    if (pos) return PosUtils.Ins.impl(pos, out);
    return BattleUtils.GetPosByID(entityId, this.battleData.posConfigType, this.getEntityCampPosType(entityId), out);
  }
}
