import { lasting } from "@/extension/basecore/state";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { PlayerModule } from "./PlayerModule";

/** A screen, or a part of one. */
interface Asker {
  undo(step: () => void): void;
}

interface FindOptions {
  /** Feature whose line-up the record should contain. */
  moduleId?: number;
  /** Age up to which a record from the cache is good enough. */
  maxAgeSeconds?: number;
}

/** Each screen's latest request. */
const latestRequests = lasting(new WeakMap<Asker, object>());

/**
 * Passes another player's record to `show`. Skipped if the screen has closed or made another request by then; without an id, only the
 * previous request is dropped.
 */
export function findPlayer(
  asker: Asker,
  playerId: number | undefined,
  show: (player: PublicPlayer) => void,
  { moduleId = 0, maxAgeSeconds = 60 }: FindOptions = {},
): void {
  const request = {};
  if (!latestRequests.has(asker)) asker.undo(() => latestRequests.delete(asker));
  latestRequests.set(asker, request);
  if (!playerId) return;
  PlayerModule.Ins.getPublicPlayerData(playerId, moduleId, maxAgeSeconds, (player: PublicPlayer) => {
    if (latestRequests.get(asker) === request) show(player);
  });
}
