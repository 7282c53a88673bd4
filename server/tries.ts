import { TRIES } from "@/rules/activity/games";
import { ErrorCode, refuse } from "./errors";

/** How often a request tries: once or ten times. */
export const triesOf = ({ times }: Readonly<Record<string, unknown>>): number =>
  TRIES.find((num) => num === times) ?? refuse(ErrorCode.BadRequest);
