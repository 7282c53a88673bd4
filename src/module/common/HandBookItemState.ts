import type { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";

/** In sorting order. */
export enum HandBookItemState {
  /** Owned, and to be claimed for the first time. */
  canActive,
  /** Claimed before, with more to claim. */
  hasRedPointAndActiced,
  actived,
  unActive,
}

export interface HandBookEntry {
  /** The code of the star that is shown. */
  code: number;
  subType: number;
  /** The player owns it. */
  get: boolean;
  type: Entity;
  color: number;
  handBookState: HandBookItemState;
}

export const isDue = ({ handBookState }: HandBookEntry): boolean => handBookState <= HandBookItemState.hasRedPointAndActiced;

interface Claim {
  isOwned: boolean;
  isClaimable: boolean;
  /** Whether nothing was claimed before. */
  isFirst: boolean;
}

export function entryState({ isOwned, isClaimable, isFirst }: Claim): HandBookItemState {
  if (!isOwned) return HandBookItemState.unActive;
  if (!isClaimable) return HandBookItemState.actived;
  return isFirst ? HandBookItemState.canActive : HandBookItemState.hasRedPointAndActiced;
}

/** Sorts claimable entries first, then by quality. */
export const sortEntries = (entries: HandBookEntry[]): HandBookEntry[] =>
  entries.sort((a, b) => a.handBookState - b.handBookState || b.color - a.color);
