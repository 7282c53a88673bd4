import { PlayerLevelUpgradeLO } from "@/config/player";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import type { Holdings } from "../Player";
import { rows } from "../tables";

declare module "../Player" {
  interface Holdings {
    /** All experience ever gained of other kinds than the player's own, by kind. Passes read it. */
    exps?: Record<number, number>;
  }
}

const type = Entity.EEntityTypeExp;
const expToNext = ({ level }: Holdings): number => rows(PlayerLevelUpgradeLO).get(level)?.exp ?? 0;

export default {
  type,
  list: "exp",
  give(holdings, code, num) {
    if (!(code in Exp)) refuse(ErrorCode.Missing);
    if (code !== Exp.EExpTypePlayer) {
      holdings.exps ??= {};
      holdings.exps[code] = (holdings.exps[code] ?? 0) + num;
      return [{ type, code, num }];
    }
    holdings.exp += num;
    for (let need = expToNext(holdings); need && holdings.exp >= need; need = expToNext(holdings)) {
      holdings.exp -= need;
      holdings.level++;
    }
    return [{ type, code, num }];
  },
} satisfies Holding;
