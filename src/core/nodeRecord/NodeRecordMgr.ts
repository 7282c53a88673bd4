import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";

/** What happens in the game and is worth a data report. */
export enum NodeRecordEventType {
  Recharge = 0,
  NdRetained = 1,
  ChallengeLevel = 2,
  RechargeSuccess = 3,
  JoinGangs = 4,
  CreateGangs = 5,
  FinishGuide = 6,
  ClickStore = 7,
  AddFriends = 8,
  AcceptFriends = 9,
  Vip = 10,
  Tower = 11,
  box = 12,
  MakeGashapon = 13,
  Character = 14,
  ToyMaker = 15,
  Unlock = 16,
  AddItem = 17,
  CombatEffectiveness = 18,
  GameOlineTime = 19,
}

/** Features raise what happened here; what is reported of it is not their business. */
export class NodeRecordMgr extends Listener {
  static get Ins(): NodeRecordMgr {
    return ins(NodeRecordMgr);
  }
}
