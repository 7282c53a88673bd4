import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";

/** Requests a player's master and earnings. `onGetPublicPlayerMasterInfoR` carries the answer and the asker. */
export function askMaster(playerId: number, asker: object): void {
  PlayerInfoProxy.Ins.GetPublicPlayerMasterRequest({ playerId }, [playerId, asker as never]);
}
