import { CrystalTowerTargetLO } from "@/config/pve";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as CrystalTowerProto from "@/proxy/proto/CrystalTowerProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { records } from "../records";
import { settle } from "../settle";
import { row, rows } from "../tables";

const recordOf = records("CrystalTower", () => ({ targeted: [] as number[] }));

export default family("CrystalTower", Feature.CrystalTower, CrystalTowerProto, {
  GetCrystalTowerInfo: (_message, { player }) => ({ info: recordOf(player) }),

  /** Rewards are claimed in order; after the last one they start again. */
  ReceiveTargetReward({ code = 0 }, { player }) {
    const state = recordOf(player);
    const isComplete = state.targeted.length >= rows(CrystalTowerTargetLO).size;
    const claimedCodes = isComplete ? [] : state.targeted;
    if (code !== claimedCodes.length + 1) refuse(ErrorCode.BadRequest);
    const { costs, reward } = row(CrystalTowerTargetLO, code);
    const settled = settle(player, costs.triples, reward.triples);
    state.targeted = [...claimedCodes, code];
    return { ...settled, info: state };
  },
});
