import { Dictionary } from "@/extension/basecore/Dictionary";
import type { DisturbInfo_Friend_S2C } from "@/proxy/proto/FriendProto";

export enum FriendViewType {
  Friend = 0,
  Recommend = 1,
  Request = 2,
  WxGame = 3,
  Search = 4,
}

/** Direction from which the homeland slides in. */
export enum FriendHomelandMainViewOpenWay {
  None = 0,
  L2R = 1,
  R2L = 2,
}

export enum FriendHomelandListViewType {
  Homeland = 0,
  Rank = 1,
}

/** The damage in a homeland. */
export class DisturbInfoFriendS2CVo {
  disturbInfo: DisturbInfo_Friend_S2C | undefined;
  /** Ids of the players who did it, by type. */
  readonly beDisturbFlagDic = new Dictionary<number, number>();
}
