import type { Fill } from "@/extension/socket/fields";
import type { ChallengeInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { secondsAway } from "../absences";
import type { Player } from "../Player";
import { records, resetDaily } from "../records";
import type { World } from "../World";

/** A player's progress through the sections of idle battles. */
export interface Progress {
  sectionId: number;
  round: number;
  /** Part of the section's first reward paid by its rounds. */
  paid: number;
  /** The last section passed. */
  record: number;
  /** Sections whose achievement has been claimed. */
  targeted: number[];
  /** The current battle and when it began, until it's reported. */
  fight: { uuid: string; at: number } | undefined;
  /** The torch's food. `left` has its seconds while the game is in the background. Absences before `awayDt` have been added to `endDt`. */
  turret: { code: number; endDt: number; left?: number; awayDt?: number } | undefined;
  /** Absences before this time have been counted. */
  awayDt: number;
}

export const newProgress = (): Progress => ({
  sectionId: 1, round: 1, paid: 0, record: 0, targeted: [], fight: undefined, turret: undefined, awayDt: 0,
});

/** The idle stages, and what the team earns there by itself. */
export const hangUp = records("HangUpSystem", () => ({
  ...newProgress(),
  collectedDt: 0,
  adDt: 0,
  ads: 0,
  /** Players who helped through the shared link today. */
  friends: [] as number[],
  hasShared: false,
  day: 0,
  emoji: 0,
  activatedEmoji: [] as number[],
}));

/** Returns a player's idle stages, without the helpers of earlier days. */
export function today(player: Player, { now }: World): ReturnType<typeof hangUp> {
  const state = resetDaily(hangUp(player), now, { friends: [], hasShared: false });
  state.collectedDt ||= player.createDt;
  return state;
}

/** Notes that the player has shared a link. Resident friends will help. */
export function shareLink(player: Player, world: World): boolean {
  today(player, world).hasShared = true;
  return true;
}

export const infoOf = ({ sectionId, round, record, targeted, turret }: Progress): Fill<ChallengeInfo_HangUpSystem_S2C> => ({
  sectionId, round, record, targeted, turretList: turret,
});
export const challengeInfo = (player: Player): Fill<ChallengeInfo_HangUpSystem_S2C> => infoOf(hangUp(player));

/** Lets a torch burn on that was paused while the game was in the background, or while the player was away without a word. */
export function resumeTurret({ turret }: Progress, player: Player, world: World): void {
  if (!turret) return;
  const { now } = world;
  const { left, awayDt = now } = turret;
  const endDt = left ? now + left : turret.endDt + secondsAway(player, world, awayDt, now);
  Object.assign(turret, { endDt, left: 0, awayDt: now });
}
