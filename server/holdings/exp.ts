import { PlayerLevelUpgradeLO } from "@/config/player";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import type { Holdings } from "../Player";
import { rows } from "../tables";

const type = Entity.EEntityTypeExp;
const expToNext = ({ level }: Holdings): number => rows(PlayerLevelUpgradeLO).get(level)?.exp ?? 0;

export default {
  type,
  list: "exp",
  give(holdings, code, num) {
    if (code !== Exp.EExpTypePlayer) refuse(ErrorCode.Missing);
    holdings.exp += num;
    for (let need = expToNext(holdings); need && holdings.exp >= need; need = expToNext(holdings)) {
      holdings.exp -= need;
      holdings.level++;
    }
    return [{ type, code, num }];
  },
} satisfies Holding;
