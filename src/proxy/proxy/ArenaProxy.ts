import * as ArenaProto from "../proto/ArenaProto";
import { proxy } from "../proxy";

/** No screen uses this arena, but a server may send its messages. */
export class ArenaProxy extends proxy("Arena", ArenaProto, {
  /** New opponents are offered after each challenge. */
  ChallengeRResponse() {
    this.ChangeOpponentRequest();
  },
}) {}
