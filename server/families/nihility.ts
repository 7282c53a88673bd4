import { NihilityLO } from "@/config/activity";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as NihilityProto from "@/proxy/proto/NihilityProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { records } from "../records";
import { settle } from "../settle";
import { row } from "../tables";

/** The next level. */
const recordOf = records("Nihility", () => ({ id: 1 }));

export default family("Nihility", Feature.Nihility, NihilityProto, {
  GetnihilityInfo: (_message, { player }) => ({ id: recordOf(player).id }),

  /** Only the next level pays. Earlier ones aren't refused, as the reply may have been lost. */
  Getpassreward({ id = 0 }, { player }) {
    const state = recordOf(player);
    if (id > state.id || id < 1) refuse(ErrorCode.NotReached);
    if (id < state.id) return { id: state.id };
    const { clientReward } = settle(player, [], row(NihilityLO, id).passReward.triples);
    state.id++;
    return { clientReward, id: state.id };
  },
});
