import { lasting } from "@/extension/basecore/state";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { PlayerModule } from "./PlayerModule";

/** A screen, or a part of one. */
interface Asker {
  undo(step: () => void): void;
}

const latest = lasting(new WeakMap<Asker, object>());

/**
 * Passes another player's record, at most `ttl` seconds old, to `show`. Skipped if the screen has closed or made another request
 * by then; without an id, only the previous request is dropped.
 */
export function findPlayer(
  asker: Asker, playerId: number | undefined, show: (player: PublicPlayer) => void, moduleId = 0, ttl = 60,
): void {
  const turn = {};
  if (!latest.has(asker)) asker.undo(() => latest.delete(asker));
  latest.set(asker, turn);
  if (!playerId) return;
  PlayerModule.Ins.getPublicPlayerData(playerId, moduleId, ttl, (player: PublicPlayer) => latest.get(asker) === turn && show(player));
}
