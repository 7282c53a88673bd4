import { startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";

/** Advertisements watched for something: how many on the day of the last one, and its time. */
interface Watched {
  ads: number;
  adDt: number;
}

export const adsToday = ({ ads, adDt }: Watched, now: number): number => (startOfServerDay(adDt) === startOfServerDay(now) ? ads : 0);

/** Limits ads a day, with a pause between two. */
export function checkAd(watched: Watched, now: number, times: number, pause: number): void {
  if (adsToday(watched, now) >= times) refuse(ErrorCode.Limit);
  if (now < watched.adDt + pause) refuse(ErrorCode.BadRequest);
}

export function countAd(watched: Watched, now: number): void {
  watched.ads = adsToday(watched, now) + 1;
  watched.adDt = now;
}
