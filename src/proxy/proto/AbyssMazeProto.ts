import { bool, int32, list, map, message, obj, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const refused = { err: int32 };
const state = { ...refused, info: obj(() => AbyssMazeInfo_AbyssMaze_S2C) };

/** A run through the maze: none yet in this period, under way, over. */
export enum AbyssMazeGameStatus_AbyssMaze_Enum {
  Zero = 0,
  Gaming = 1,
  End = 2,
}

/** What waits under a cell: `Find` is picked up, `Prop` too and kept for later, `Offer` is the player's choice. */
export enum AbyssMazeGridType_AbyssMaze_Enum {
  None = 0,
  Enemy = 1,
  Boss = 2,
  Mine = 3,
  Find = 4,
  Prop = 5,
  Offer = 6,
}

/** An open cell: `isDone` once its event is over, `mines` in the cells around it. */
export class AbyssMazeGrid_AbyssMaze_S2C extends message({ pos: uint32, eventId: uint32, isDone: bool, mines: uint32 }) {}
/** `propList`: how many of each prop the player has, by event. */
export class AbyssMazeInfo_AbyssMaze_S2C extends message({
  status: uint32,
  layer: uint32,
  gridList: list(obj(() => AbyssMazeGrid_AbyssMaze_S2C)),
  propList: map(uint32, uint32),
}) {}
export class GetAbyssMazeInfo_AbyssMaze_C2S extends message({}) {}
export class GetAbyssMazeInfoR_AbyssMaze_S2C extends message(state) {}
export class KnockFloor_AbyssMaze_C2S extends message({ pos: uint32 }) {}
export class KnockFloorR_AbyssMaze_S2C extends message(state) {}
export class TriggerEvent_AbyssMaze_C2S extends message({ pos: uint32 }) {}
export class TriggerEventR_AbyssMaze_S2C extends message({
  ...state,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
/** Enters a layer; the first one begins the run, the one behind the last ends it. */
export class StartGame_AbyssMaze_C2S extends message({ layer: uint32 }) {}
export class StartGameR_AbyssMaze_S2C extends message(state) {}
export class ChallengeR_AbyssMaze_S2C extends message(refused) {}
export class GetAbyssMazeRewardsR_AbyssMaze_S2C extends message(refused) {}
export class EnterIntoR_AbyssMaze_S2C extends message(refused) {}
export class GoNextLayerR_AbyssMaze_S2C extends message(refused) {}
