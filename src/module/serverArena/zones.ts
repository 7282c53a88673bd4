import { ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";

/** The zones with their panels. */
export const ZONES: Readonly<Record<Zone, { name: string; rankKey: string; rewardKey: string }>> = {
  [Zone.Normal]: { name: "流光钻石赛区", rankKey: "ServerArenaRank", rewardKey: "ServerArenaRewardNormal" },
  [Zone.Master]: { name: "华贵星耀赛区", rankKey: "ServerArenaRank", rewardKey: "ServerArenaRewardNormal" },
  /** The king area. */
  [Zone.Peak]: { name: "至尊王者赛区", rankKey: "ServerArenaRank", rewardKey: "ServerArenaRewardPeak" },
};
