import { startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";

/** The advertisements that a player has watched for something: how many on the last such day, and when. */
interface Watched {
  ads: number;
  adDt: number;
}

export const adsToday = ({ ads, adDt }: Watched, now: number): number => (startOfServerDay(adDt) === startOfServerDay(now) ? ads : 0);

/** So many a day count, with a pause between two. */
export function checkAd(watched: Watched, now: number, times: number, pause: number): void {
  if (adsToday(watched, now) >= times) refuse(ErrorCode.Limit);
  if (now < watched.adDt + pause) refuse(ErrorCode.BadRequest);
}

export const countAd = (watched: Watched, now: number): void => void Object.assign(watched, { ads: adsToday(watched, now) + 1, adDt: now });
