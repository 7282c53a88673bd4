import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

export const BattleFormationUtil = {
  /** With `showTip`, a message says why the team is locked. */
  isTeamUnlock: (teamId: number, showTip = false): boolean =>
    !teamId || UnlockMgr.Ins.checkPass(Feature.BattleFormation + teamId, showTip).allow,
};
