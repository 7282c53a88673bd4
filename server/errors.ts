import { LOGGED_IN_ELSEWHERE, SERVER_FULL } from "@/core/agent/errors";

/** Why the server refuses something; the texts that the player reads stand in data/core/ErrorCodeLO.csv. */
export const ErrorCode = {
  /** A fault of the server's own. */
  Busy: 1,
  /** A request that no family answers. */
  NotBuilt: 2,
  NoSession: 3,
  BadRequest: 4,
  Locked: 5,
  LackItem: 6,
  LackMoney: 7,
  Claimed: 9,
  NotReached: 10,
  Missing: 11,
  Limit: 12,
  TooLong: 15,
  NameTaken: 16,
  NameBad: 17,
  LowLevel: 19,
  NoRight: 21,
  NoGuild: 22,
  /** What it was about is over meanwhile, as a fight that is reported; no player reads this. */
  Outdated: 23,
  /** The last cast still runs: the client asks again by itself. */
  StillFishing: 10004,
  Closed: 10460,
  NotOpen: 10461,
  Full: SERVER_FULL,
  UpgradeClaimed: 11671,
  LoggedInElsewhere: LOGGED_IN_ELSEWHERE,
} as const;

export class Refusal extends Error {
  constructor(readonly code: number) {
    super(`refused with code ${code}`);
  }
}

/** Ends the handling of a request: its reply is the error code. */
export function refuse(code: number): never {
  throw new Refusal(code);
}
