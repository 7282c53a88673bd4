import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import type { Run } from "./running";
import { runs } from "./runs";

/** What begins in each of four weeks, over and over since the server's opening, in the order in which newcomers meet it. */
export const calendar: readonly (readonly number[])[] = [
  [
    Act.ConsumerReward2, Act.DailyCommonTask2, Act.FestivalExchangeShop, Act.DaySpecial, Act.FlashCapsuleHigh, Act.ExperienceWarOrder3,
    Act.DiamondGifts2, Act.MonthCommonTask, Act.NewSignIn, Act.WishGifts,
    Act.ExchangeShop, Act.Act1122,
    Act.HeroEncounter,
  ],
  [
    Act.NewGiftBuy, Act.DailyLogin, Act.HalloweenWeekCard, Act.OfferTask, Act.LanternTimeLimitGift, Act.NationalExchange,
    Act.ResourceRanking, Act.FootballQuiz, Act.Act3028,
    Act.ExtremeBattle,
  ],
  [
    Act.DailyCommonTask2, Act.FestivalExchangeShop, Act.DaySpecial, Act.FlashCapsuleHigh, ActCodeEnum.Act50125, Act.DiamondGifts2,
    Act.LanternCommonTask, Act.WeekGift, Act.SpringFestivalRedpacket, Act.VoidHeroSell,
  ],
  [
    Act.NewGiftBuy, Act.FlashCapsuleHigh7010, Act.HalloweenWeekCard, Act.OfferTask, Act.TimeLimitGift7006, Act.LanternDailyLogin,
    Act.IWD_DogSendFlowers, Act.IWD_IntimacyGift, Act.LimitTimeRanking, Act.DiamondGifts,
    Act.Replacement,
  ],
];

/** Of a newcomer's days the one on which the calendar's first activity is listed; one more follows each day. */
const FIRST_DAY = 5;
/** Those of a day begin anew each day of their week. */
export const weeksOf = ({ days = 7 }: Run): number => Math.ceil(days / 7);

/** The calendar's activities in a week since the opening, with the day of their lives from which players find them. */
export function calledIn(week: number): Map<Run, number> {
  const now = week % calendar.length;
  const all = calendar.flatMap((codes, begun) =>
    codes.flatMap((code) => runs.find((run) => run.code === code && begun <= now && now < begun + weeksOf(run)) ?? []),
  );
  return new Map(all.map((run, i) => [run, FIRST_DAY + i]));
}
