import { dailyAd, type DailyAdData } from "@/rules/activity/dailyAd";
import { operations, type PlayerActivity } from "../activity/operations";
import { adsToday, checkAd, countAd } from "../payment/ads";

/** Seconds between two ads. */
const PAUSE_SECONDS = 600;

type Watched = DailyAdData & { ads: number; adDt: number };

/** Updates the ads left today and the time of the next one. */
function refresh({ data, config, now }: PlayerActivity<typeof dailyAd>): void {
  const watched = data as Watched;
  const nextDt = watched.adDt + PAUSE_SECONDS;
  watched.num = config.t_const.maxCount - adsToday(watched, now);
  watched.cd = nextDt > now ? nextDt : 0;
}

export default operations(dailyAd)({
  firstData: () => ({ ads: 0, adDt: 0 }) as Partial<Watched>,
  refresh,
  onClaim(activity) {
    countAd(activity.data as Watched, activity.now);
    refresh(activity);
  },
  operate(activity) {
    checkAd(activity.data as Watched, activity.now, activity.config.t_const.maxCount, PAUSE_SECONDS);
    return activity.rows;
  },
});
