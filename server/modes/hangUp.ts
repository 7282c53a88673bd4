import type { Fill } from "@/extension/socket/fields";
import type { ChallengeInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { ofDay, type Player, records } from "../Player";
import type { World } from "../World";

/** How far a player has come through the sections of idle battles. */
export interface Way {
  sectionId: number;
  round: number;
  /** What the section's rounds have brought of its first reward. */
  paid: number;
  /** The last section passed. */
  record: number;
  targeted: number[];
  /** The battle under way, unless it has been reported, and when it began. */
  fight: { uuid: string; at: number } | undefined;
  /** The dish that feeds the torch; one that waits while the game is in the background has `left` seconds. */
  turret: { code: number; endDt: number; left?: number } | undefined;
  /** Until when absences have been dealt with. */
  awayDt: number;
}

export const newWay = (): Way => ({
  sectionId: 1, round: 1, paid: 0, record: 0, targeted: [], fight: undefined, turret: undefined, awayDt: 0,
});

/** The idle stages, and what the team does there by itself. */
export const hangUp = records("HangUpSystem", () => ({
  ...newWay(),
  collectedDt: 0,
  adDt: 0,
  ads: 0,
  /** The players who helped by the shared link, and the day. */
  friends: [] as number[],
  hasShared: false,
  day: 0,
  emoji: 0,
  activatedEmoji: [] as number[],
}));

/** What is kept of the player's idle stages, with today's helpers alone. */
export function today(player: Player, { now }: World): ReturnType<typeof hangUp> {
  const state = ofDay(hangUp(player), now, { friends: [], hasShared: false });
  state.collectedDt ||= player.createDt;
  return state;
}

/** The player has shared a link: friends among the residents have it from now on. */
export function shareLink(player: Player, world: World): boolean {
  return (today(player, world).hasShared = true);
}

export const infoOf = ({ sectionId, round, record, targeted, turret }: Way): Fill<ChallengeInfo_HangUpSystem_S2C> => ({
  sectionId, round, record, targeted, turretList: turret,
});
export const challengeInfo = (player: Player): Fill<ChallengeInfo_HangUpSystem_S2C> => infoOf(hangUp(player));

/** A torch that has waited while the game was in the background burns on. */
export function resumeTurret({ turret }: Way, now: number): void {
  if (turret?.left) Object.assign(turret, { endDt: now + turret.left, left: 0 });
}
