import type { Fill } from "@/extension/socket/fields";
import type { ChallengeInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import * as HangUpSystemProto from "@/proxy/proto/HangUpSystemProto";
import { family } from "../Family";
import { type Player, records } from "../Player";

// No battle leads on yet, so the way is open to most features.
const stage = records("HangUpSystem", () => ({ sectionId: 22, round: 1, record: 22 }));

export const challengeInfo = (player: Player): Fill<ChallengeInfo_HangUpSystem_S2C> => stage(player);

export default family("HangUpSystem", HangUpSystemProto, {});
