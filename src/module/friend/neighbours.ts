import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { PlayerModule } from "../player/PlayerModule";
import { RankModule } from "../rank/RankModule";
import { FriendModule } from "./FriendModule";
import { FriendHomelandListViewType as ListType } from "./FriendViewType";
import type { HomeVisit } from "./HomeVisit";

/** Whether the player has come far enough to have a homeland. */
export const hasHomeland = ({ riskLayer }: BaseInfo_GameDef_S2C): boolean =>
  !!riskLayer && UnlockMgr.Ins.checkPass(Feature.FriendHome, false, { sectionId: riskLayer }).allow;

type Neighbours = readonly [previous?: number, next?: number];

function neighboursIn(owner: number, players: readonly (BaseInfo_GameDef_S2C | undefined)[]): Neighbours {
  const others = players.filter((player) => player && player.playerId !== PlayerModule.Ins.playerId) as BaseInfo_GameDef_S2C[];
  const place = others.findIndex(({ playerId }) => playerId === owner);
  if (place < 0) return [];
  return [others.slice(0, place).findLast(hasHomeland)?.playerId, others.slice(place + 1).find(hasHomeland)?.playerId];
}

/** Finds the previous and the next homeland in the list from which the player came. */
export function findNeighbours({ playerId, selectListType }: HomeVisit, found: (neighbours: Neighbours) => void): void {
  const { canList } = FriendModule.Ins;
  if (selectListType === ListType.Homeland) {
    found(neighboursIn(playerId, canList.map((home) => FriendModule.Ins.getFriend(home.playerId ?? 0)?.baseInfo)));
  } else if (selectListType === ListType.Rank) {
    RankModule.Ins.getRankList(RankType.RankingTypeFightCap, SubType.Zero, 30, ({ ranks }) =>
      found(neighboursIn(playerId, Array.from(ranks ?? [], ({ playerBaseInfo }) => playerBaseInfo))),
    );
  } else found([]);
}
