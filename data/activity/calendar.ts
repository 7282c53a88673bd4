import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import type { Run } from "./running";
import { runs } from "./runs";

/** Codes without a name of their own. */
const [MOON_TASKS, STARRY_GIFTS, FASHION, BARTER, DREAM_PARK] = [19010, 26006, 46006, 89, 4343];

/**
 * What begins in each week, over and over since the server's opening, in the order in which newcomers meet it: what lasts longest
 * first, and on one day what needs each other. Some ten places are taken at a time.
 */
export const calendar: readonly (readonly (number | readonly number[])[])[] = [
  [
    Act.ConsumerReward2, Act.MonthCommonTask, Act.DailyCommonTask2, Act.FestivalExchangeShop, Act.ExperienceWarOrder3,
    [Act.ExchangeShop, Act.Act1122],
    Act.DaySpecial, Act.FlashCapsuleHigh, Act.WishGifts,
  ],
  [
    Act.OfferTask, [Act.DailyCommonTask, Act.Monopoly], [Act.NationalExchange, Act.ResourceRanking], Act.FootballQuiz,
    Act.LanternTimeLimitGift,
  ],
  [
    ActCodeEnum.Act50125, Act.HeroEncounter, Act.VoidHeroSell, Act.VoidHeroDermaSell,
    Act.DailyLogin, Act.LanternCommonTask, Act.SpringFestivalRedpacket, Act.WeekGift,
  ],
  [[Act.FlashCapsuleHigh7010, Act.IWD_DogSendFlowers], [Act.LanternDailyLogin, Act.IWD_IntimacyGift], ActCodeEnum.Act11027, Act.NewGiftBuy],
  [
    Act.NewMonthCommonTask, Act.DailyCommonTask2, Act.FestivalExchangeShop, ActCodeEnum.Act51125, Act.FestivalEnvoy,
    Act.FlashCapsuleHigh, Act.LimitTimeRanking, Act.TimeLimitGift7006, Act.Act3028, Act.CommonShopSpecialItem,
  ],
  [Act.DiamondGifts, [Act.DailyCommonTask, DREAM_PARK], Act.ExtremeBattle, Act.OfferTask, Act.OfflineFightCapRank, STARRY_GIFTS],
  [
    ActCodeEnum.Act54125, FASHION,
    ActCodeEnum.Act8010, MOON_TASKS, Act.LanternReplacement, Act.DoubleElevenSignIn, BARTER, Act.DiamondGifts2, Act.DaySpecial,
  ],
  [Act.HalloweenWeekCard, Act.OfferTask, Act.Replacement, Act.MonthGift, ActCodeEnum.Act7044, Act.NewSignIn],
];

/** Of a newcomer's days the one on which the calendar's first activity is listed; one more follows each day. */
const FIRST_DAY = 5;
/** Those of a day begin anew each day of their week. */
export const weeksOf = ({ days = 7 }: Run): number => Math.ceil(days / 7);

/** The calendar's activities in a week since the opening, with the day of their lives from which players find them. */
export function calledIn(week: number): Map<Run, number> {
  const now = week % calendar.length;
  const called = calendar.flatMap((places, begun) =>
    places.map((codes) => runs.filter((run) => [codes].flat().includes(run.code) && begun <= now && now < begun + weeksOf(run))),
  );
  return new Map(called.filter((place) => place.length).flatMap((place, i) => place.map((run) => [run, FIRST_DAY + i] as const)));
}
