import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import type {
  MemberInfo_BattleDef_S2C, SBattleRound_BattleDef_S2C, SBattleTeam_BattleDef_S2C, SEntityResult_BattleDef_S2C,
} from "@/proxy/proto/BattleDefProto";
import type { EBattleResult_Battle_Enum, EBattleType_Battle_Enum, SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import type { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BattleAIMode, BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import type { ServerRewardList } from "../../common/entites/ServerRewardList";
import type { BattleEntityData } from "./BattleEntityData";

/** A battle that the server has resolved; the feature that owns it may change how it's shown before it starts. */
export class BattleVo {
  readonly uuid: string;
  readonly battleType: EBattleType_Battle_Enum;
  readonly groupId: string;
  /** Whether it can be played. */
  readonly isValid: boolean;
  aiMode = BattleAIMode.NONE;
  /** The attacking side first. */
  readonly teams: List<SBattleTeam_BattleDef_S2C>;
  /** Entities that the client adds. */
  readonly aiEntitys = new List<BattleEntityData>();
  maxRound: number;
  posConfigType = BattlePosConfigType.Normal;
  bgPath = "";
  menberInfo: MemberInfo_BattleDef_S2C[] | undefined;
  /** From the attacking side's view. */
  result: EBattleResult_Battle_Enum;
  /** Remaining life by entity, after a battle that the client simulated. */
  readonly entityLifeResult = new Dictionary<number, number>();
  readonly entityResults: SEntityResult_BattleDef_S2C[];
  readonly clientReward: SClientReward_GameDef_S2C | undefined;
  /** `clientReward`, parsed on arrival: full updates that come later, as at midnight, already include it. */
  readonly reward: ServerRewardList;
  clientKey: string;
  readonly rounds: SBattleRound_BattleDef_S2C[];
  private handled = false;

  constructor(message: SBattleInfoP_Battle_S2C) {
    const { info, battleType = 0, groupId = "", isValid = false, teams, maxRound, result = 0, clientReward, clientKey = "" } = message;
    this.uuid = info?.uuid ?? "";
    this.battleType = battleType;
    this.groupId = groupId;
    this.isValid = isValid;
    this.teams = List.of(teams ?? []);
    this.maxRound = maxRound ?? info?.totalRound ?? 0;
    this.menberInfo = message.members?.length ? message.members.getArray() : undefined;
    this.result = result;
    this.entityResults = [...(message.entityResults ?? [])];
    this.clientReward = clientReward;
    this.reward = EntityDataParser.Ins.getRewardFromSClientReward(clientReward);
    this.clientKey = clientKey;
    this.rounds = [...(info?.rounds ?? [])];
  }

  get isRewadHanled(): boolean {
    return this.handled;
  }

  markHandleRewarded(): void {
    this.handled = true;
  }

  /** A battle can be shown again as it is. */
  reset(): void {}
}
