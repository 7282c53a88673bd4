import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

export const BattleFormationUtil = {
  /** Says why a team is closed, if asked to. */
  isTeamUnlock: (teamId: number, showTip = false): boolean =>
    !teamId || UnlockMgr.Ins.checkPass(Feature.BattleFormation + teamId, showTip).allow,
};
