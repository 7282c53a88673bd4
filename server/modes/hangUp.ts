import type { Fill } from "@/extension/socket/fields";
import type { ChallengeInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { type Player, records } from "../Player";

/** How far a player has come, and what their team does by itself. */
export const hangUp = records("HangUpSystem", () => ({
  sectionId: 1,
  round: 1,
  /** The gold that the section's rounds have brought. */
  paid: 0,
  /** The last section passed. */
  record: 0,
  targeted: [] as number[],
  /** Of a torch that waits while the game is in the background, `left` are its seconds. */
  turret: undefined as { code: number; endDt: number; left?: number } | undefined,
  collectedDt: 0,
  adDt: 0,
  ads: 0,
  /** The players who helped by the shared link, and the day. */
  friends: [] as number[],
  day: 0,
  emoji: 0,
  activatedEmoji: [] as number[],
  /** The absence that has been dealt with. */
  awayDt: 0,
}));

export const challengeInfo = (player: Player): Fill<ChallengeInfo_HangUpSystem_S2C> => {
  const { sectionId, round, record, targeted, turret } = hangUp(player);
  return { sectionId, round, record, targeted, turretList: turret };
};

/** A torch that has waited while the game was in the background burns on. */
export function resumeTurret(player: Player, now: number): void {
  const { turret } = hangUp(player);
  if (turret?.left) Object.assign(turret, { endDt: now + turret.left, left: 0 });
}
