import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { AbyssMazeEventLO, AbyssMazeLO } from "@/config/pve";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import {
  AbyssMazeGameStatus_AbyssMaze_Enum as Status, type AbyssMazeGrid_AbyssMaze_S2C as Grid, AbyssMazeGridType_AbyssMaze_Enum as Kind,
} from "@/proxy/proto/AbyssMazeProto";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { canOpenCell, entranceOf, isGuard, rewardsOn } from "@/rules/maze";
import { ownRows } from "@/rules/rows";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import { stageCreeps } from "../common/CommonStageInfoView";
import { askFirst, entitiesText } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { GameHeroItemChangePosComp } from "./GameHeroItemChangePosComp";
import { MineClearanceModule, MineClearanceModuleEventType as Event } from "./MineClearanceModule";
import { getMyType, type MineCell, type MineItemComp } from "./MineItemComp";
import { showPeriodEnd } from "./periodEnd";

/** Screens that cover the maze, closed once it opens. The door behind them closes as the maze has come in. */
const ENTRY_SCREENS = ["TipsView", "MineFormationView"];

/** A layer of the maze, opened cell by cell, and the heroes who explore it. */
@RefClass
export class MineClearanceView extends bind(BaseView, {
  lb_layer: GameLabel,
  lb_keys: GameLabel,
  leftTime: TimerComponent,
  grid: ListView,
  over: Node,
  heroes: GameHeroItemChangePosComp,
}) {
  /** Starts a run, so that there is a maze to show. */
  static override demo(): void {
    MineClearanceModule.Ins.clearProxy();
    AbyssMazeProxy.Ins.StartGameRequest({ layer: 1 });
    for (const pos of [23, 22, 24, 18, 17, 19, 13, 12, 14]) AbyssMazeProxy.Ins.KnockFloorRequest({ pos });
  }

  override skinName = "MineClearance/prefabs/mine_clearance_view";
  override isOpaque = true;
  private cells: MineCell[] = [];
  /** The last touched cell, from which changes spread. */
  private lastPos = 0;
  /** Set during a battle, so that the map doesn't give away how it ends. */
  private isFighting = false;

  private get maze(): MineClearanceModule {
    return MineClearanceModule.Ins;
  }

  override addEvents(): void {
    this.listen(this.maze, Event.updateInfo, this.draw);
    this.listen(this.maze, [Event.updateHeroList, Event.fakeExtend], this.drawHeroes);
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleViewClose, this.onBattleOver);
    this.undo(BattleMgr.Ins.onMissedBattle(BattleType.EBattleTypeAbyssMaze, () => this.onBattleOver()));
  }

  override updateView(): void {
    for (const name of ENTRY_SCREENS) UIMgr.Ins.close(name, true);
    this.cells = [];
    this.onBattleOver();
    showPeriodEnd(this.ui.leftTime, this);
  }

  private onBattleOver(): void {
    this.isFighting = false;
    this.draw();
    this.drawHeroes();
  }

  private drawHeroes(): void {
    if (!this.isFighting) this.ui.heroes.data = this.maze.getBattleHeroList().values();
  }

  private draw(): void {
    const { maze, ui: { lb_layer, lb_keys, grid, over } } = this;
    const info = maze.getModuleData();
    const layer = AbyssMazeLO.get(info?.layer ?? 0);
    if (!layer || this.isFighting) return;
    lb_layer.string = i18n`第${layer.id}层 ${layer.name}`;
    const keyCount = [...maze.getMapProp().getValues()].reduce((sum, count) => sum + count, 0);
    lb_keys.string = `x${keyCount}`;
    over.active = info?.status === Status.End;

    const openCells = maze.getMapInfo();
    const cells = Array.from({ length: layer.size }, (_, i): MineCell => {
      const pos = i + 1;
      return { pos, layer, grid: openCells.get(pos), isInReach: canOpenCell(pos, openCells.values(), ownRows), onTap: this.onTap };
    });
    if (this.cells[0]?.layer !== layer) {
      this.lastPos = entranceOf(layer.size);
      this.cells = cells.map((cell) => ({ ...cell, grid: undefined, isInReach: false }));
      grid.dataProvider = this.cells;
    }
    const stateOf = (cell: MineCell): string => [!!cell.grid, !!cell.grid?.isDone, cell.isInReach].join();
    cells.forEach((cell, i) => {
      if (stateOf(cell) === stateOf(this.cells[i]!)) return;
      grid.getItemCompByIndex<MineItemComp>(i)?.brokenFunc(this.lastPos, cell, () => this.shake());
    });
    this.cells = cells;
  }

  private shake(): void {
    const { node } = this.ui.grid;
    stopTweens(node);
    tween(node).to(0.04, { x: 12 }).to(0.06, { x: -12 }).to(0.06, { x: 6 }).to(0.04, { x: 0 }).start();
  }

  // Taps

  private readonly onTap = (pos: number): void => {
    const { grid, isInReach } = this.cells[pos - 1]!;
    if (this.maze.getModuleData()?.status === Status.End) return PopMgr.Ins.show(i18n("本期探索已结束"));
    if (grid?.isDone) {
      if (getMyType(grid.eventId) === Kind.Boss) this.askNextLayer();
      return;
    }
    if (!grid && !isInReach) return PopMgr.Ins.show(i18n("请先探索相邻的格子"));
    if (![...this.maze.getBattleHeroList().values()].some(({ isAlive }) => isAlive)) {
      PopMgr.Ins.show(i18n("狗将已全部阵亡，复活后才能继续探索"));
      return openScreen("RiseView");
    }
    this.lastPos = pos;
    if (grid) this.triggerEvent(grid);
    else AbyssMazeProxy.Ins.KnockFloorRequest({ pos });
  };

  /** Whether this screen is still open: it closes at the end of the period. */
  private isStillOpen(): boolean {
    return UIMgr.Ins.isOpen(this.name);
  }

  private triggerEvent({ pos, eventId = 0 }: Grid): void {
    const event = AbyssMazeEventLO.get(eventId)!;
    const { layer } = this.cells[0]!;
    const rewards = rewardsOn(layer.id, event);
    const trigger = () => AbyssMazeProxy.Ins.TriggerEventRequest({ pos });
    if (isGuard(event.type)) {
      const isBoss = event.type === Kind.Boss;
      const challengeCB = (): boolean => {
        this.isFighting = true;
        trigger().whenEnded((outcome) => {
          if (outcome !== Outcome.Reply) this.onBattleOver();
        });
        return true;
      };
      return openScreen("CommonStageInfoView", {
        creeps: stageCreeps((isBoss ? layer.boss : layer.guards) ?? []),
        fightCapacity: isBoss ? layer.bossCapacity : layer.guardCapacity,
        rewardList: GeneralConfig.convertRewardList(rewards),
        challengeCB,
      });
    }
    if (event.type !== Kind.Offer) {
      trigger();
      return;
    }
    if (event.needs && !this.maze.getMapProp().getValue(event.needs)) return PopMgr.Ins.show(i18n("需要先找到钥匙"));
    const lines = [event.desc];
    if (event.costs.length) lines.push(i18n`花费${entitiesText(event.costs)}`);
    if (rewards.length) lines.push(i18n`获得${entitiesText(rewards)}`);
    const isDue = (): boolean => this.isStillOpen() && !this.cells[pos! - 1]?.grid?.isDone;
    askFirst({ titleLb: event.name, commonTips: lines.filter(Boolean).join("<br/>"), isDue }, trigger);
  }

  private askNextLayer(): void {
    const nextLayer = this.cells[0]!.layer.id + 1;
    const commonTips = AbyssMazeLO.get(nextLayer)
      ? i18n("进入下一层后，存活的狗将会恢复全部生命，本层剩下的东西就拿不到了。")
      : i18n("这里是迷宫的尽头，离开后本期探索就结束了。");
    const isDue = (): boolean => this.isStillOpen() && this.cells[0]!.layer.id < nextLayer;
    askFirst({ commonTips, isDue }, () => AbyssMazeProxy.Ins.StartGameRequest({ layer: nextLayer }));
  }
}
