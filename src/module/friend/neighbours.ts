import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { PlayerModule } from "../player/PlayerModule";
import { RankModule } from "../rank/RankModule";
import { FriendModule } from "./FriendModule";
import { FriendHomelandListViewType as ListType } from "./FriendViewType";
import type { HomeVisit } from "./HomeVisit";

const CACHE_SECONDS = 30;

/** Whether the player has come far enough to have a homeland. */
export const hasHomeland = ({ riskLayer }: BaseInfo_GameDef_S2C): boolean =>
  !!riskLayer && UnlockMgr.Ins.checkPass(Feature.FriendHome, false, { sectionId: riskLayer }).allow;

/** Ids of the players whose homelands come before and after one in a list. */
export interface Neighbours {
  previous?: number;
  next?: number;
}

function neighboursIn(players: readonly (BaseInfo_GameDef_S2C | undefined)[], ownerId: number): Neighbours {
  const owners = players.filter((player) => player && player.playerId !== PlayerModule.Ins.playerId) as BaseInfo_GameDef_S2C[];
  const index = owners.findIndex(({ playerId }) => playerId === ownerId);
  if (index < 0) return {};
  return {
    previous: owners.slice(0, index).findLast(hasHomeland)?.playerId,
    next: owners.slice(index + 1).find(hasHomeland)?.playerId,
  };
}

/** Finds the previous and the next homeland in the list from which the player came. */
export function findNeighbours({ playerId, selectListType }: HomeVisit, callback: (neighbours: Neighbours) => void): void {
  if (selectListType === ListType.Homeland) {
    const friends = FriendModule.Ins.canList.map((home) => FriendModule.Ins.getFriend(home.playerId ?? 0)?.baseInfo);
    callback(neighboursIn(friends, playerId));
  } else if (selectListType === ListType.Rank) {
    RankModule.Ins.getRankList(RankType.RankingTypeFightCap, SubType.Zero, CACHE_SECONDS, ({ ranks }) => {
      const players = Array.from(ranks ?? [], ({ playerBaseInfo }) => playerBaseInfo);
      callback(neighboursIn(players, playerId));
    });
  } else {
    callback({});
  }
}
