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

const SIDE_LETTERS = ["l", "r"] as const;

const folder = "guild_war/new_spine/";

/** Model of a building, and model and animation of its collapse. */
interface BuildingLook {
  model: string;
  burst: string;
  burstAction: string;
}

/** By side. */
const TOWERS: readonly [BuildingLook, BuildingLook] = [
  { model: "common_ta_02/common_ta_02", burst: "ui_guanjunliansai/ui_fangyuta_h3", burstAction: "ui_fangyuta_h" },
  { model: "common_ta_01/common_ta_01", burst: "ui_guanjunliansai/ui_fangyuta_h", burstAction: "ui_fangyuta_h" },
];
const CRYSTALS: readonly [BuildingLook, BuildingLook] = [
  { model: "ui_guanjunliansai/common_sj_02", burst: "ui_guanjunliansai/ui_fangyuta_l", burstAction: "ui_fangyuta_l" },
  { model: "ui_guanjunliansai/common_sj_01", burst: "ui_guanjunliansai/ui_fangyuta_hong", burstAction: "ui_fangyuta_hong" },
];
const ACTIONS = { stands: "daiji1", burns: "daiji2" };

/** Walking speed in pixels per second. */
const SPEED = 130;
const FLIGHT_SECONDS = 0.9;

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
    private readonly position: Point,
    private readonly look: BuildingLook,
    scale: number,
  ) {
    this.model = add(layer, name, position, folder + look.model);
    this.model.node.scale = scale;
  }

  show(isHeld: boolean): void {
    this.model.repeat(isHeld ? ACTIONS.stands : ACTIONS.burns);
  }

  showOutcome(isHeld: boolean): void {
    if (isHeld) return this.show(true);
    const burst = add(this.layer, "burst", this.position, folder + this.look.burst);
    this.burst = burst.node;
    this.stop = playOnce(burst, this.look.burstAction, () => {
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
  path: readonly Point[];
  status: Status;
  isWin: boolean;
}

function walk({ model: { node } }: Soldier, points: readonly Point[], onEnd = (): void => {}): void {
  stopTweens(node);
  const movement = tween(node);
  let { x, y } = node;
  for (const [nextX, nextY] of points) {
    const direction = nextX < x ? -1 : 1;
    const turn = (): void => {
      node.scaleX = Math.abs(node.scaleX) * direction;
    };
    movement.call(turn).to(Math.hypot(nextX - x, nextY - y) / SPEED, { x: nextX, y: nextY });
    x = nextX;
    y = nextY;
  }
  movement.call(onEnd).start();
}

const stand = ({ model: { node }, side }: Soldier, [x, y]: Point): void => {
  stopTweens(node);
  node.setPosition(x, y);
  node.scaleX = Math.abs(node.scaleX) * (side ? -1 : 1);
};

/** Movements of a soldier by the state of the lane. */
const MOVES: Readonly<Record<Status, (soldier: Soldier) => void>> = {
  [Status.Waiting](soldier) {
    stand(soldier, soldier.path[0]!);
    soldier.model.repeat(ROLE_ACTION.DJ);
  },
  [Status.Start](soldier) {
    soldier.model.repeat(ROLE_ACTION.PB);
    walk(soldier, [soldier.path[1]!], () => soldier.model.repeat(ROLE_ACTION.DJ));
  },
  [Status.Fighting](soldier) {
    stand(soldier, soldier.path[1]!);
    soldier.model.repeat(ROLE_ACTION.GJ);
  },
  [Status.FightEnd](soldier) {
    const onEnd = (): void => setStatus(soldier, Status.Over);
    if (soldier.isWin) {
      soldier.model.restartLoop(ROLE_ACTION.PB);
      return walk(soldier, soldier.path.slice(1), onEnd);
    }
    const { node } = soldier.model;
    const [x, y] = GuildWarFlyTargetPos[soldier.side];
    soldier.model.restartLoop(ROLE_ACTION.DJ);
    stopTweens(node);
    tween(node).to(FLIGHT_SECONDS, { x, y, angle: 720 }).call(onEnd).start();
  },
  [Status.Over](soldier) {
    soldier.model.node.active = soldier.isWin;
    stand(soldier, soldier.path.at(-1)!);
    soldier.model.repeat("shengli");
  },
};

function setStatus(soldier: Soldier, status: Status): void {
  soldier.status = status;
  MOVES[status](soldier);
}

// Results are those of the left side, the player's guild.
const isBuildingHeld = (result: Result | undefined, side: Side): boolean =>
  result !== (side ? Result.EBattleResultWin : Result.EBattleResultLose);
const isWinner = (result: Result | undefined, side: Side): boolean =>
  result === undefined || result === (side ? Result.EBattleResultLose : Result.EBattleResultWin);

/** Shows the battle: three lanes with towers and soldiers between two crystals. */
export class GuildWarBattleMgr {
  private readonly _module = GuildWarModule.Ins;
  /** The phase that is shown. Each one builds the battlefield anew. */
  private _curPhaseInfo: Span | undefined;
  /** By lane. */
  private soldiers = new Map<number, Soldier[]>();
  private towers = new Map<number, Building[]>();
  private crystals: Building[] = [];

  init(root: Node): void {
    const buildingLayer = root.find("tower_layer")!;
    const soldierLayer = root.find("model_layer")!;
    this._curPhaseInfo = this._module.getCurPhaseInfo();
    const isOver = (this._curPhaseInfo?.status ?? 0) >= Phase.Battle && !this.isFighting;
    const outcome = isOver ? (this._module.getMyGuildBattleInfo()?.result as Result | undefined) : undefined;
    this.crystals = SIDES.map((side) => {
      const crystal = new Building(buildingLayer, `crystal_${SIDE_LETTERS[side]}`, GuildWarCrystalPos[side], CRYSTALS[side], 0.62);
      crystal.show(isBuildingHeld(outcome, side));
      return crystal;
    });
    for (const lane of LANES) {
      const status = this._module.getRouteStatueByRouteIndex(lane);
      const result = status > Status.Fighting ? this.resultOf(lane) : undefined;
      const name = RouteMap2Name[lane];
      this.towers.set(lane, SIDES.map((side) => {
        const tower = new Building(buildingLayer, `tower_${name}_${SIDE_LETTERS[side]}`, GuildWarTowerPos[lane][side], TOWERS[side], 0.5);
        tower.show(isBuildingHeld(result, side));
        return tower;
      }));
      this.soldiers.set(lane, SIDES.map((side) => {
        const path = side ? [...SoldierPos[lane]].reverse() : SoldierPos[lane];
        const model = add(soldierLayer, `model_${name}_${SIDE_LETTERS[side]}`, path[0]!, GuildWarModelResMap[name][side]);
        model.node.scale = 0.36;
        const soldier: Soldier = { model, side, path, status, isWin: isWinner(result, side) };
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
    if (this._module.getCurPhaseInfo()?.status !== Phase.Battle) return;
    for (const [lane, soldiers] of this.soldiers) this.updateLane(lane, soldiers);
    const shownPhase = this._curPhaseInfo;
    if (shownPhase?.status === Phase.Battle && !this.isFighting) this.endWar(shownPhase);
  }

  /** Shows the war's outcome, once for each war. */
  private endWar({ startDt }: Span): void {
    const lastShown = UserCacheMgr.Ins.getData<{ startDt: number }>(GuildWarOverCache);
    if (lastShown?.startDt === startDt) return;
    const result = this._module.getMyGuildBattleInfo()?.result as Result | undefined;
    this.crystals.forEach((crystal, side) => crystal.showOutcome(isBuildingHeld(result, side as Side)));
    UserCacheMgr.Ins.saveData(GuildWarOverCache, { startDt });
    this._module.dispatchEvent(Event.GuildWarOver);
  }

  private updateLane(lane: number, soldiers: Soldier[]): void {
    const status = this._module.getRouteStatueByRouteIndex(lane);
    const oldStatus = soldiers[0]!.status;
    if (status <= Status.Fighting && status > oldStatus) for (const soldier of soldiers) setStatus(soldier, status);
    if (status !== Status.FightEnd || oldStatus > Status.Fighting) return;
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
    for (const building of [...this.crystals, ...[...this.towers.values()].flat()]) building.dispose();
    this.soldiers.clear();
    this.towers.clear();
    this.crystals = [];
  }
}
