import { SummonerDermaLO, SummonerTitleLO } from "@/config/summoner";
import { DAY } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import type { SummonerTitle_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { changeHoldings, type Player } from "../Player";
import { records } from "../records";
import { row, rows } from "../tables";

/** The codes of all skins that a trainer can wear. */
export const trainerSkins = ({ holdings }: Player): number[] => [
  ...rows(SummonerDermaLO).all.filter(({ startDerma }) => startDerma).map(({ code }) => code),
  ...(holdings.trainerSkins ?? []).map(({ code }) => code),
];

/** Code of the chosen title, 0 for none. */
export const titles = records("SummonerTitle", () => ({ worn: 0 }));

export const titleList = (player: Player): Fill<SummonerTitle_GameDef_S2C>[] =>
  (player.holdings.titles ?? []).map((title) => ({ ...title, pos: Number(title.code === titles(player).worn) }));

/** The code of the title that others see, 0 for none. */
export function wornTitle(player: Player, now: number): number {
  const title = player.holdings.titles?.find(({ code }) => code === titles(player).worn);
  return title && (!title.expiredDt || title.expiredDt > now) ? title.code : 0;
}

/** Starts the time of new titles and removes expired ones. Returns whether anything has changed. */
export function checkTitles(player: Player, now: number): boolean {
  const currentTitles = expire(player.holdings.titles ?? [], ({ code }) => row(SummonerTitleLO, code).limitTime, now);
  if (!currentTitles) return false;
  changeHoldings(player, { titles: currentTitles });
  const record = titles(player);
  if (!currentTitles.some(({ code }) => code === record.worn)) record.worn = 0;
  return true;
}

/** Starts the time of new things and removes expired ones. Returns nothing if all stays the same. */
export function expire<T extends { expiredDt?: number }>(
  things: readonly T[], limitOf: (thing: T) => string, now: number,
): T[] | undefined {
  const current = things
    .map((thing) => ({ ...thing, expiredDt: thing.expiredDt || endOf(limitOf(thing), now) }))
    .filter(({ expiredDt }) => !expiredDt || expiredDt > now);
  const isSame = current.length === things.length && current.every(({ expiredDt }, index) => expiredDt === things[index]!.expiredDt);
  return isSame ? undefined : current;
}

/** Returns when something received now expires; 0 for never. Rows state its days as text: "7天". */
function endOf(limitTime: string, now: number): number {
  const days = Number.parseInt(limitTime) || 0;
  return days && now + days * DAY;
}
