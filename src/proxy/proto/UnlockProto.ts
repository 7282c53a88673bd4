import { list, message, obj, uint32 } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

export class UnlockInfo_Unlock_S2C extends message({ moduleId: uint32 }) {}
export class UnlockRewardInfoP_Unlock_S2C extends message({
  unlocked: list(obj(() => UnlockInfo_Unlock_S2C)),
  clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
