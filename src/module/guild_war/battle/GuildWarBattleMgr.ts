import { TimerManager } from "@/core/manager/TimerManager";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { ROLE_ACTION } from "@/extension/game/RoleSpine";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { GuildWarBattleStatus as Status, LANES, type Span } from "@/rules/guildWar";
import { GuildWarEventType as Event, GuildWarModule } from "../GuildWarModule";
import {
  GuildWarCrystalPos, GuildWarFlyTargetPos, GuildWarModelResMap, GuildWarOverCache, GuildWarTowerPos, type Point, RouteMap2Name, SoldierPos,
} from "../types/GuildWarType";

type Side = 0 | 1;
const SIDES = [0, 1] as const;

const folder = "guild_war/new_spine/";
/** For each side: the building's model, and the model and animation of its collapse. */
const BUILDINGS = {
  tower: [
    ["common_ta_02/common_ta_02", "ui_guanjunliansai/ui_fangyuta_h3", "ui_fangyuta_h"],
    ["common_ta_01/common_ta_01", "ui_guanjunliansai/ui_fangyuta_h", "ui_fangyuta_h"],
  ],
  crystal: [
    ["ui_guanjunliansai/common_sj_02", "ui_guanjunliansai/ui_fangyuta_l", "ui_fangyuta_l"],
    ["ui_guanjunliansai/common_sj_01", "ui_guanjunliansai/ui_fangyuta_hong", "ui_fangyuta_hong"],
  ],
} as const;
const ACTIONS = { stands: "daiji1", burns: "daiji2" };

/** Walking speed in pixels per second. */
const SPEED = 130;
const FLIGHT = 0.9;

function add(layer: Node, name: string, [x, y]: Point, source: string): GameSpine {
  const node = new Node(name);
  node.setPosition(x, y);
  layer.addChild(node);
  const model = node.addComponent(GameSpine);
  model.source = source;
  return model;
}

/** A tower or crystal, which collapses when its side loses. */
class Building {
  private readonly model: GameSpine;
  private burst: Node | undefined;
  private stop = (): void => {};

  constructor(
    private readonly layer: Node,
    name: string,
    private readonly at: Point,
    private readonly look: readonly [stands: string, bursts: string, action: string],
    scale: number,
  ) {
    this.model = add(layer, name, at, folder + look[0]);
    this.model.node.scale = scale;
  }

  show(isHeld: boolean): void {
    this.model.repeat(isHeld ? ACTIONS.stands : ACTIONS.burns);
  }

  showOutcome(isHeld: boolean): void {
    if (isHeld) return this.show(true);
    const burst = add(this.layer, "burst", this.at, folder + this.look[1]);
    this.burst = burst.node;
    this.stop = playOnce(burst, this.look[2], () => {
      burst.node.active = false;
      this.show(false);
    });
  }

  dispose(): void {
    this.stop();
    this.burst?.destroy();
    this.model.node.destroy();
  }
}

interface Soldier {
  model: GameSpine;
  side: Side;
  way: readonly Point[];
  status: Status;
  isWin: boolean;
}

function walk({ model: { node } }: Soldier, points: readonly Point[], done = (): void => {}): void {
  stopTweens(node);
  const going = tween(node);
  let [x, y] = [node.x, node.y];
  for (const [nextX, nextY] of points) {
    const from = x;
    const turn = (): void => void (node.scaleX = Math.abs(node.scaleX) * (nextX < from ? -1 : 1));
    going.call(turn).to(Math.hypot(nextX - x, nextY - y) / SPEED, { x: nextX, y: nextY });
    [x, y] = [nextX, nextY];
  }
  going.call(done).start();
}

const stand = ({ model: { node }, side }: Soldier, [x, y]: Point): void => {
  stopTweens(node);
  node.setPosition(x, y);
  node.scaleX = Math.abs(node.scaleX) * (side ? -1 : 1);
};

/** Movements of a soldier by the state of the lane. */
const MOVES: Readonly<Record<Status, (soldier: Soldier) => void>> = {
  [Status.Waiting](soldier) {
    stand(soldier, soldier.way[0]!);
    soldier.model.repeat(ROLE_ACTION.DJ);
  },
  [Status.Start](soldier) {
    soldier.model.repeat(ROLE_ACTION.PB);
    walk(soldier, [soldier.way[1]!], () => soldier.model.repeat(ROLE_ACTION.DJ));
  },
  [Status.Fighting](soldier) {
    stand(soldier, soldier.way[1]!);
    soldier.model.repeat(ROLE_ACTION.GJ);
  },
  [Status.FightEnd](soldier) {
    const over = (): void => setStatus(soldier, Status.Over);
    if (soldier.isWin) {
      soldier.model.restartLoop(ROLE_ACTION.PB);
      return walk(soldier, soldier.way.slice(1), over);
    }
    const { node } = soldier.model;
    const [x, y] = GuildWarFlyTargetPos[soldier.side];
    soldier.model.restartLoop(ROLE_ACTION.DJ);
    stopTweens(node);
    tween(node).to(FLIGHT, { x, y, angle: 720 }).call(over).start();
  },
  [Status.Over](soldier) {
    soldier.model.node.active = soldier.isWin;
    stand(soldier, soldier.way.at(-1)!);
    soldier.model.repeat("shengli");
  },
};

function setStatus(soldier: Soldier, status: Status): void {
  soldier.status = status;
  MOVES[status](soldier);
}

const isBuildingHeld = (result: Result | undefined, side: Side): boolean =>
  result !== (side ? Result.EBattleResultWin : Result.EBattleResultLose);
const isWinner = (result: Result | undefined, side: Side): boolean =>
  result === undefined || result === (side ? Result.EBattleResultLose : Result.EBattleResultWin);

/** Shows the battle: three lanes with towers and soldiers between two crystals. */
export class GuildWarBattleMgr {
  private readonly _module = GuildWarModule.Ins;
  private _curPhaseInfo: Span | undefined;
  private soldiers = new Map<number, Soldier[]>();
  private towers = new Map<number, Building[]>();

  init(root: Node): void {
    const [ground, upper] = ["tower_layer", "model_layer"].map((name) => root.find(name)!) as [Node, Node];
    this._curPhaseInfo = this._module.getCurPhaseInfo();
    const isOver = (this._curPhaseInfo?.status ?? 0) >= Phase.Battle && !this.isFighting;
    const outcome = isOver ? (this._module.getMyGuildBattleInfo()?.result as Result | undefined) : undefined;
    this.towers.set(0, SIDES.map((side) => {
      const crystal = new Building(ground, `crystal_${"lr"[side]}`, GuildWarCrystalPos[side], BUILDINGS.crystal[side], 0.62);
      crystal.show(isBuildingHeld(outcome, side));
      return crystal;
    }));
    for (const lane of LANES) {
      const status = this._module.getRouteStatueByRouteIndex(lane);
      const result = status > Status.Fighting ? this.resultOf(lane) : undefined;
      const name = RouteMap2Name[lane];
      this.towers.set(lane, SIDES.map((side) => {
        const tower = new Building(ground, `tower_${name}_${"lr"[side]}`, GuildWarTowerPos[lane][side], BUILDINGS.tower[side], 0.5);
        tower.show(isBuildingHeld(result, side));
        return tower;
      }));
      this.soldiers.set(lane, SIDES.map((side) => {
        const way = side ? [...SoldierPos[lane]].reverse() : SoldierPos[lane];
        const model = add(upper, `model_${name}_${"lr"[side]}`, way[0]!, GuildWarModelResMap[name][side]);
        model.node.scale = 0.36;
        const soldier: Soldier = { model, side, way, status, isWin: isWinner(result, side) };
        setStatus(soldier, status === Status.FightEnd ? Status.Over : status);
        return soldier;
      }));
    }
  }

  private resultOf(lane: number): Result | undefined {
    return this._module.getRouteBattleRecordByRouteIndex(lane)?.result as Result | undefined;
  }

  private get isFighting(): boolean {
    return LANES.some((lane) => this._module.getRouteStatueByRouteIndex(lane) <= Status.Fighting);
  }

  /** Updates the lanes, and ends them and the war when their time comes. */
  mainLoop(): void {
    const now = this._module.getCurPhaseInfoByTime(TimerManager.Ins.getServerTime());
    if (now?.status !== Phase.Battle) return;
    for (const [lane, soldiers] of this.soldiers) this.updateLane(lane, soldiers);
    const { startDt } = this._curPhaseInfo ?? {};
    if (this.isFighting || this._curPhaseInfo?.status !== Phase.Battle) return;
    if (UserCacheMgr.Ins.getData<{ startDt: number }>(GuildWarOverCache)?.startDt === startDt) return;
    const result = this._module.getMyGuildBattleInfo()?.result as Result | undefined;
    this.towers.get(0)?.forEach((crystal, side) => crystal.showOutcome(isBuildingHeld(result, side as Side)));
    UserCacheMgr.Ins.saveData(GuildWarOverCache, { startDt });
    this._module.dispatchEvent(Event.GuildWarOver);
  }

  private updateLane(lane: number, soldiers: Soldier[]): void {
    const status = this._module.getRouteStatueByRouteIndex(lane);
    const before = soldiers[0]!.status;
    if (status <= Status.Fighting && status > before) for (const soldier of soldiers) setStatus(soldier, status);
    if (status !== Status.FightEnd || before > Status.Fighting) return;
    const result = this.resultOf(lane) ?? Result.EBattleResultDraw;
    for (const soldier of soldiers) {
      soldier.isWin = isWinner(result, soldier.side);
      setStatus(soldier, Status.FightEnd);
    }
    this.towers.get(lane)?.forEach((tower, side) => tower.showOutcome(isBuildingHeld(result, side as Side)));
    this._module.dispatchEvent(Event.GuildWarRouteOver, lane);
  }

  dispose(): void {
    for (const { model } of [...this.soldiers.values()].flat()) model.node.destroy();
    for (const building of [...this.towers.values()].flat()) building.dispose();
    this.soldiers.clear();
    this.towers.clear();
  }
}
