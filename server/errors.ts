import { LOGGED_IN_ELSEWHERE, SERVER_FULL } from "@/core/agent/errors";

/** Why the server refuses a request. Players read the texts in data/core/ErrorCodeLO.csv. */
export const ErrorCode = {
  ServerFault: 1,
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
  /** The subject is already over, such as a reported fight. Players don't see this. */
  Outdated: 23,
  /** A mode outside its opening times. */
  ModeClosed: 24,
  /** The last cast is still running; the client retries. */
  StillFishing: 10004,
  Maintained: 10460,
  /** A game server before its opening. */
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

/** Ends a request with this error code as its reply. */
export function refuse(code: number): never {
  throw new Refusal(code);
}
