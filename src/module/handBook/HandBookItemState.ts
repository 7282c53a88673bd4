import type { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";

/** In the order of the lists. */
export enum HandBookItemState {
  /** Owned, and to be claimed for the first time. */
  canActive,
  /** Claimed before, with more to claim. */
  hasRedPointAndActiced,
  actived,
  unActive,
}

export interface HandBookEntry {
  /** Of the star that is shown. */
  code: number;
  subType: number;
  /** The player owns it. */
  get: boolean;
  type: Entity;
  color: number;
  handBookState: HandBookItemState;
}

export const isDue = ({ handBookState }: HandBookEntry): boolean => handBookState <= HandBookItemState.hasRedPointAndActiced;
