import { BehaviorTree } from "@/core/behavior_tree/BehaviorTree";
import { type BaseBtNodeVo, BehaviorTreeParserFactory, node } from "@/core/behavior_tree/BtNode";
import { WaitBtNodeVo } from "@/core/behavior_tree/actions";
import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import type { IBattleAIListener } from "@/rules/battle/IBattleAgency";
import { BattleBlackboard } from "./BattleBlackboard";
import { BattleBuilderContext } from "./BattleBuilderContext";
import { BattleBuilderMgr } from "./BattleBuilderMgr";
import { BattleReadyBtNodeVo, RoundFinishBtNodeVo, RoundStartBtNodeVo } from "./behavior/marks";
import { BattleEnterActionBtNodeVo } from "./behavior/moves";
import { BattleBossDescBtNodeVo, BattleBossTipBtNodeVo } from "./behavior/shows";
import type { IBattleScene } from "./IBattleScene";
import { SkillBTDataLoader } from "./SkillBTDataLoader";
import type { BattleCustomParamsVo } from "./vos/BattleCustomParamsVo";
import type { BattleData } from "./vos/BattleData";
import type { BattleEntityData } from "./vos/BattleEntityData";
import type { BattleResVo } from "./vos/BattleResVo";
import type { BattleTeamData } from "./vos/BattleTeamData";
import type { BattleVo } from "./vos/BattleVo";

/** Shows battles as behaviour trees. Its node also holds their runner and blackboard. */
@RefClass
export class BattleScene extends Component implements IBattleScene {
  private readonly context = new BattleBuilderContext();
  private hidden = false;

  set listener(listener: IBattleAIListener | undefined) {
    this.blackboard.aiListener = listener;
  }

  get isBackground(): boolean {
    return this.hidden;
  }

  set isBackground(value: boolean) {
    this.hidden = value;
    const { hud, effectMgr } = this.blackboard;
    if (hud) hud.isBackground = value;
    if (effectMgr) effectMgr.isBackground = value;
  }

  get isReady(): boolean {
    return SkillBTDataLoader.Ins.isLoaded && (this.blackboard.hud?.isLoaded ?? true);
  }

  get isDone(): boolean {
    return this.runner.isDone && this.runner.isSyncDone;
  }

  setData(_battle: BattleVo | undefined, data: BattleData, teams: List<BattleTeamData>, entities: List<BattleEntityData>): void {
    this.context.clearHeroDermaCode();
    for (const { entityId, dermaCode } of entities) this.context.setHeroDermaCode(entityId, dermaCode);
    this.blackboard.setData(data, teams, entities);
  }

  playEntry({ bossTips = "", bossDescCode = 0 }: BattleCustomParamsVo = {}): void {
    this.play(node(BattleBossTipBtNodeVo, { Name: bossTips }));
    this.play(node(BattleBossDescBtNodeVo, { Code: bossDescCode }));
    const walksIn = ({ pos, initPos, active, isDead }: BattleEntityData): boolean => active && !isDead && pos.x !== initPos.x;
    const walkingIds = [...this.blackboard.entityDatas].flatMap(([id, data]) => (walksIn(data) ? [id] : []));
    this.play(node(BattleEnterActionBtNodeVo, { Entities: walkingIds }));
    // Idle battles follow one another without a pause.
    if (this.blackboard.battleData.posConfigType === BattlePosConfigType.Normal) this.play(node(BattleReadyBtNodeVo));
  }

  playAction(results: BattleResVo[]): void {
    if (results.length) this.runner.add(BattleBuilderMgr.buildWithCommand(results, this.context));
  }

  playInParallel(results: BattleResVo[]): void {
    if (results.length) this.runner.addSyncRun(BattleBuilderMgr.buildWithCommand(results, this.context, { isBeside: true }));
  }

  playCommand(result: BattleResVo): void {
    const parser = BattleBuilderMgr.buildWithSingleCommand(result, this.context);
    if (parser) this.runner.addCmdRun(parser);
  }

  startRound(Round: number): void {
    this.play(node(RoundStartBtNodeVo, { Round }));
  }

  endRound(_round: number, Pause: number): void {
    this.play(node(RoundFinishBtNodeVo, { Pause }));
  }

  wait(Duration: number): void {
    this.play(node(WaitBtNodeVo, { Duration }));
  }

  setEntityEnable(entityId: number, enable: boolean): void {
    this.blackboard.setEntityEnable(entityId, enable);
  }

  setTimeScale(scale: number): void {
    this.blackboard.setTimeScale(scale);
  }

  skip(): void {
    this.runner.skip();
    this.blackboard.finishRecordHit();
  }

  clear(): void {
    this.runner.clear();
    this.blackboard.clear();
  }

  private get runner(): BehaviorTree {
    return this.getComponent(BehaviorTree)!;
  }

  private get blackboard(): BattleBlackboard {
    return this.getComponent(BattleBlackboard)!;
  }

  private play(data: BaseBtNodeVo): void {
    this.runner.add(BehaviorTreeParserFactory.createParser(data));
  }
}
