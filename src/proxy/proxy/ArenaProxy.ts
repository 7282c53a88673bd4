import * as ArenaProto from "../proto/ArenaProto";
import { proxy } from "../proxy";

/** The arena of old servers. */
export class ArenaProxy extends proxy("Arena", ArenaProto, {
  /** Each challenge is followed by other opponents. */
  ChallengeRResponse() {
    this.ChangeOpponentRequest([]);
  },
}) {}
