import { port } from "@/extension/basecore/port";
import type { Player } from "../Player";
import type { World } from "../World";
import { arena } from "./season";

/** Points of the current week in the cross-server arena. */
export const weekPoints = port((_player: Player, _world: World): number | undefined => undefined);

/** Adds the ended week's points. */
export function addWeekPoints(world: World): void {
  const { selection } = arena(world);
  for (const player of world.players) selection[player.playerId] = pointsOf(player, world);
}

const pointsOf = (player: Player, world: World): number =>
  (arena(world).selection[player.playerId] ?? 0) + (weekPoints(player, world) ?? 0);

/** Players who would qualify for the next season, best first. */
export const candidates = (world: World): Player[] => rankCandidates(world).map(({ player }) => player);

export function rankCandidates(world: World): { player: Player; points: number }[] {
  const players = world.players.map((player) => ({ player, points: pointsOf(player, world) }));
  return players.filter(({ points }) => points).sort((a, b) => b.points - a.points);
}
