import { untilAnswered } from "@/core/manager/renewal";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";

/** Asks whose pet a player is, and what he has earned there: `onGetPublicPlayerMasterInfoR` tells it along with the asker. */
export const askMaster = (playerId: number, asker: object): void =>
  untilAnswered(() => PlayerInfoProxy.Ins.GetPublicPlayerMasterRequest({ playerId }, [playerId, asker as never]));
