import { NodeObjectFactory, NodeObjectType } from "@/core/pool/NodeObjectFactory";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { EBattleSide_Battle_Enum as Side, EEffectStatus_Battle_Enum as Status } from "@/proxy/proto/BattleProto";
import { AI_TORCH_ENTITY_ID, BattleEntityType, BattlePosConfigType, BattleUpdateFlowFlag } from "@/rules/battle/BattleClientDef";
import { BattleUtils } from "../utils/BattleUtils";
import { BattleData } from "../vos/BattleData";
import type { BattleEntityData } from "../vos/BattleEntityData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleBaseModel } from "./BattleBaseModel";
import type { BattleBaseWidget, DamageNotice } from "./BattleBaseWidget";
import { BattleWidgetEvents } from "./BattleWidgetEvents";
import { BattleEntityModel } from "./BattleEntityModel";
import type { BattleHitCountBoard } from "./BattleHitCountBoard";
import { lightOut, lightUp } from "./spotlight";

/** How far hits push the body back, in pixels. */
const PUSH = { usual: 12, crit: 30 };

const isStillDying = (model: BattleBaseModel): boolean =>
  model.node.isValid && model instanceof BattleEntityModel && !!model.getData()?.isDead && !model.isExpressionCompleted;

/** Shows a battle: its fighters, and the widgets with information on them. */
@RefClass
export class BattleHUD extends BaseComponent {
  /** The whole scene, which is scaled up to zoom in. */
  view: Node | null = null;
  bgLayer: Node | null = null;
  blackBg: Node | null = null;
  objsLayerBottom: Node | null = null;
  objsLayer: Node | null = null;
  effectLayer: Node | null = null;
  objUILayer: Node | null = null;
  msgLayer: Node | null = null;
  battle_bg: Node | null = null;
  heroPerfab: Prefab | null = null;
  torchPerfab: Prefab | null = null;
  summonerPerfab: Prefab | null = null;
  /** Whether heroes' nodes are pooled. */
  cacheHero = true;
  /** Set by the board itself. */
  hitCountBoard: BattleHitCountBoard | undefined;
  private readonly _entityObjs = new Map<number, BattleBaseModel>();
  /** Removed fighters whose dying animation is still running. */
  private readonly _tmpObjs: BattleBaseModel[] = [];
  private readonly _widgetList = new Set<BattleBaseWidget>();
  private _isBackground = false;
  private _timeScale = 1;
  /** The data sent to widgets last, for widgets that are added later. */
  private battle: BattleData | undefined;

  /** Whether the battle goes on without being shown. */
  get isBackground(): boolean {
    return this._isBackground;
  }

  set isBackground(value: boolean) {
    this._isBackground = value;
    for (const model of this.models) model.isBackground = value;
  }

  get timeScale(): number {
    return this._timeScale;
  }

  set timeScale(scale: number) {
    this._timeScale = scale;
    for (const model of this.models) model.timeScale = scale;
  }

  override onDestroy(): void {
    this._widgetList.clear();
    this.removeEntities();
  }

  /** Whether all fighters' models have loaded. */
  get isLoaded(): boolean {
    return this.models.every(({ model }) => !model?.source || model.isLoaded);
  }

  // Widgets

  addBattleWidget(widget: BattleBaseWidget): void {
    this._widgetList.add(widget);
    if (!this.battle) return;
    widget.onEnter();
    widget.onBattleDataChanged(this.battle);
  }

  removeBattleWidget(widget: BattleBaseWidget): void {
    if (this._widgetList.delete(widget) && this.battle) widget.onExit();
  }

  // Data

  updateData(battle: BattleData): void {
    const isNew = battle.uuid !== this.battle?.uuid;
    if (isNew) this.endBattle();
    this.battle = Object.assign(new BattleData(), battle);
    const background = this.battle_bg?.getComponent(GameSprite);
    if (background && battle.bgPath) background.source = battle.bgPath;
    if (isNew) this.notifyWidgets((widget) => widget.onEnter());
    this.sendBattleDataChanged(battle);
  }

  updateTeam(teams: List<BattleTeamData>): void {
    this.sendTeamInfoChanged(teams);
  }

  /** Adds, removes and updates fighters to match the list. */
  updateEntities(entities: List<BattleEntityData>): void {
    const living = [...entities].filter(({ active, isDead }) => active && !isDead);
    const livingById = new Map(living.map((data) => [data.entityId, data]));
    for (const [id, model] of this._entityObjs) {
      if (livingById.has(id)) continue;
      this._entityObjs.delete(id);
      this.deleteEntity(model);
    }
    for (const [id, data] of livingById) {
      const model = this._entityObjs.get(id) ?? this.addEntity(data);
      data.updateFlag = BattleUpdateFlowFlag.ALL;
      model.setData(data);
    }
    this.sendEntitiesDataChanged(entities);
    this.checkObjs();
  }

  /** Redraws a fighter after a change. `updateFlag` tells what has changed. */
  updateEntity(data: BattleEntityData): void {
    const model = this._entityObjs.get(data.entityId);
    if (!model) return;
    const wasDying = model.isDying;
    model.setData(data);
    if (data.isDead && !wasDying) this.onDeath(data);
  }

  private onDeath(data: BattleEntityData): void {
    this.notifyWidgets((widget) => widget.onEntityEvent(BattleWidgetEvents.Die, data));
    const { camp, entityType } = data;
    const records = this.models.map((model) => model.getData()!);
    if (records.some((record) => record.camp === camp && record.entityType === entityType && record.life > 0)) return;
    for (const model of this.models) if (model.getData()!.camp !== camp) model.cheer(true);
    this.onBattleEnd();
  }

  getEntity(entityId: number): BattleBaseModel | undefined {
    return this._entityObjs.get(entityId);
  }

  /** Shows damage or healing of an entity. */
  addDamage(...notice: DamageNotice): void {
    if (this._isBackground) return;
    const [_key, sourceId, targetId, _effectId, _skillId, change, status] = notice;
    const model = this._entityObjs.get(targetId);
    if (change < 0 && model instanceof BattleEntityModel) {
      const push = status & (1 << Status.Crit) ? PUSH.crit : PUSH.usual;
      model.hurt(sourceId === AI_TORCH_ENTITY_ID ? 0 : push);
    }
    this.sendDamaged(notice);
  }

  /** Called when one side is defeated. */
  onBattleEnd(): void {
    this.notifyWidgets((widget) => widget.onBattleEnd());
  }

  /** Ends the current battle, before another one or a restart. */
  endBattle(): void {
    const { blackBg, view } = this;
    if (!this.battle) return;
    this.notifyWidgets((widget) => widget.onExit());
    this.battle = undefined;
    this.hangupEntity();
    if (blackBg && view) lightOut({ blackBg, view });
    for (const model of this.models) model.cheer(false);
  }

  /** Empties the field. */
  clear(): void {
    this.endBattle();
    this.removeEntities();
  }

  // Fighters

  newEntity(type: BattleEntityType): Node {
    const { heroPerfab, torchPerfab, summonerPerfab } = this;
    if (type === BattleEntityType.HERO) {
      return (this.cacheHero && NodeObjectFactory.Ins.get(NodeObjectType.BattleHeroObj)) || heroPerfab!.instantiate();
    }
    if (type === BattleEntityType.TORCH) return torchPerfab!.instantiate();
    if (summonerPerfab) return summonerPerfab.instantiate();
    const node = new Node("summoner");
    node.addComponent(BattleBaseModel);
    return node;
  }

  /** Destroys its node, or puts a hero's back into the pool. */
  deleteEntity(model?: BattleBaseModel | null): void {
    const node = model?.node;
    if (!node?.isValid) return;
    const isHero = model!.getData()?.entityType === BattleEntityType.HERO;
    if (!isHero || !this.cacheHero) return node.destroy();
    model!.recover();
    NodeObjectFactory.Ins.put(NodeObjectType.BattleHeroObj, node);
  }

  /** Removes the enemies. Those whose dying animation is still running are removed later. */
  hangupEntity(): void {
    const enemies = [...this._entityObjs].filter(([id]) => BattleUtils.GetCampByID(id) === Side.EBattleSideDefence).reverse();
    for (const [id] of enemies) this._entityObjs.delete(id);
    const leaving = [...this._tmpObjs.splice(0), ...enemies.map(([, model]) => model)];
    for (const model of leaving) {
      if (isStillDying(model)) this._tmpObjs.push(model);
      else this.deleteEntity(model);
    }
  }

  cleanHangupEntity(): void {
    for (const model of this._tmpObjs.splice(0)) this.deleteEntity(model);
  }

  playAction(entityId: number, action: string, loop = false, force = false, pace = 1): void {
    this.figureOf(entityId)?.playAction(action, loop, force, pace);
  }

  play(): void {
    for (const model of this.models) model.play();
  }

  pause(): void {
    for (const model of this.models) model.pause();
  }

  // Scene

  /** Highlights one fighter for `seconds`. */
  spotlight(entityId: number, seconds: number): void {
    const { blackBg, view } = this;
    const fighter = this._entityObjs.get(entityId);
    if (!fighter || !blackBg || !view || this._isBackground) return;
    const isIdle = this.battle?.posConfigType !== BattlePosConfigType.Normal;
    lightUp({ blackBg, view }, fighter.hitPlace, { seconds, speed: this._timeScale, isIdle });
  }

  getSceneBgPos(): Vec3 | undefined {
    const { battle_bg } = this;
    return battle_bg ? { x: battle_bg.x, y: battle_bg.y, z: 0 } : undefined;
  }

  setScenePos({ x, y }: Vec3): void {
    this.battle_bg?.setPosition(x, y);
  }

  playSound(name: string): void {
    if (!this._isBackground) AudioMgr.Ins.playSound(name);
  }

  /** Starts to count the hits of a skill. */
  startRecordHit(entityId: number, skillId: number): void {
    this.hitCountBoard?.setRecordHit(entityId, skillId);
  }

  finishRecordHit(): void {
    this.hitCountBoard?.setRecordHit(0);
  }

  // Empty on purpose: nothing is shown at these moments.

  onEnitityBeiginAction(_entityId: number): void {}
  onEnitityEndAction(): void {}
  yellSkill(_entityId: number, _skillId: number): void {}
  focusBg(): void {}

  /** Returns an entity's model; for a hidden trainer the torch, which acts in his place. */
  private figureOf(entityId: number): BattleBaseModel | undefined {
    const model = this._entityObjs.get(entityId);
    const { visible, entityType } = model?.getData() ?? {};
    if (visible || entityType !== BattleEntityType.SUMMONER) return model;
    return this.models.find((other) => other.getData()?.entityType === BattleEntityType.TORCH);
  }

  private get models(): BattleBaseModel[] {
    return [...this._entityObjs.values(), ...this._tmpObjs];
  }

  private addEntity({ entityId, entityType }: BattleEntityData): BattleBaseModel {
    const node = this.newEntity(entityType);
    const model = node.getComponent(BattleBaseModel)!;
    if (this.objUILayer) model.initWithUILayer(this.objUILayer);
    model.isBackground = this._isBackground;
    model.timeScale = this._timeScale;
    this.objsLayer?.addChild(node);
    this._entityObjs.set(entityId, model);
    return model;
  }

  private removeEntities(): void {
    this.cleanHangupEntity();
    for (const model of this._entityObjs.values()) this.deleteEntity(model);
    this._entityObjs.clear();
  }

  /** Forgets nodes that others have destroyed. */
  private checkObjs(): void {
    for (const [id, model] of this._entityObjs) if (!model.node.isValid) this._entityObjs.delete(id);
  }

  private notifyWidgets(notify: (widget: BattleBaseWidget) => void): void {
    for (const widget of [...this._widgetList]) notify(widget);
  }

  private sendBattleDataChanged(battle: BattleData): void {
    this.notifyWidgets((widget) => widget.onBattleDataChanged(battle));
  }

  private sendTeamInfoChanged(teams: List<BattleTeamData>): void {
    this.notifyWidgets((widget) => widget.onTeamInfoChanged(teams));
  }

  private sendEntitiesDataChanged(entities: List<BattleEntityData>): void {
    this.notifyWidgets((widget) => widget.onEntitiesDataChanged(entities));
  }

  private sendDamaged(notice: DamageNotice): void {
    this.notifyWidgets((widget) => widget.onDamaged(...notice));
  }
}
