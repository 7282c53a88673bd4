import { bool, int32, list, map, message, obj, question, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

const refused = { err: int32 };
const state = { ...refused, info: obj(() => AbyssMazeInfo_AbyssMaze_S2C) };

/** Status of a run: not started in this period, running, ended. */
export enum AbyssMazeGameStatus_AbyssMaze_Enum {
  Zero = 0,
  Gaming = 1,
  End = 2,
}

/** Content of a cell. `Find` is picked up, `Prop` is kept for later use, `Offer` lets the player choose. */
export enum AbyssMazeGridType_AbyssMaze_Enum {
  None = 0,
  Enemy = 1,
  Boss = 2,
  Mine = 3,
  Find = 4,
  Prop = 5,
  Offer = 6,
}

/** An open cell. `isDone` means that its event is over; `mines` counts those in the cells around it. */
export class AbyssMazeGrid_AbyssMaze_S2C extends message({ pos: uint32, eventId: uint32, isDone: bool, mines: uint32 }) {}
/** `propList`: number of each prop held, by event. */
export class AbyssMazeInfo_AbyssMaze_S2C extends message({
  status: uint32,
  layer: uint32,
  gridList: list(obj(() => AbyssMazeGrid_AbyssMaze_S2C)),
  propList: map(uint32, uint32),
}) {}
export class GetAbyssMazeInfo_AbyssMaze_C2S extends question({}) {}
export class GetAbyssMazeInfoR_AbyssMaze_S2C extends message(state) {}
export class KnockFloor_AbyssMaze_C2S extends message({ pos: uint32 }) {}
export class KnockFloorR_AbyssMaze_S2C extends message(state) {}
export class TriggerEvent_AbyssMaze_C2S extends message({ pos: uint32 }) {}
export class TriggerEventR_AbyssMaze_S2C extends message({
  ...state,
  clientCost: obj(() => SClientCost_GameDef_S2C),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
/** Enters a layer. The first one starts the run, the one after the last ends it. */
export class StartGame_AbyssMaze_C2S extends message({ layer: uint32 }) {}
export class StartGameR_AbyssMaze_S2C extends message(state) {}
export class ChallengeR_AbyssMaze_S2C extends message(refused) {}
export class GetAbyssMazeRewardsR_AbyssMaze_S2C extends message(refused) {}
export class EnterIntoR_AbyssMaze_S2C extends message(refused) {}
export class GoNextLayerR_AbyssMaze_S2C extends message(refused) {}
