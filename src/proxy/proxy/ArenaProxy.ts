import * as ArenaProto from "../proto/ArenaProto";
import { proxy } from "../proxy";

/** The arena of old server versions. */
export class ArenaProxy extends proxy("Arena", ArenaProto, {
  /** New opponents are offered after each challenge. */
  ChallengeRResponse() {
    this.ChangeOpponentRequest([]);
  },
}) {}
