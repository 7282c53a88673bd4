import type { Triple } from "@/config/table";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { Egg, eggs, type EggsData, Operation, RARE, stockOf } from "@/rules/activity/eggs";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { payTries } from "../activity/tries";
import { wins } from "../activity/wins";
import { luckyDraws, randomOf } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const EGGS = 9;
const GOLDEN_EGGS = 4;
const { all: latestWins, add: addWin } = wins("GoldenEggs");

/** Returns new eggs. */
function layEggs(): EggsData["eggList"] {
  const places = Array.from({ length: EGGS }, (_, i) => i);
  const golden = new Set<number>();
  while (golden.size < GOLDEN_EGGS) golden.add(randomOf(places));
  return places.map((place) => [golden.has(place) ? Egg.Golden : Egg.Silver, 0]);
}

export default operations(eggs)({
  firstData: () => ({ eggList: layEggs() }),
  refresh({ data, world }) {
    data.rewardRecode = latestWins(world);
  },
  ranked: { figure: ({ accCnt }) => accCnt, residentPace: 1 },
  onClaim: ({ data }, { id }) => void data.accItemInfo.push(id),
  operate({ config, data, player, world }, { id, times: places }) {
    const { t_const: { cost: [cost], refreshcost, refreshrewards, baodicnt }, t_eggpool1, t_eggpool2 } = config;
    if (id === Operation.Refresh) {
      const settled = settle(player, refreshcost, refreshrewards);
      data.eggList = layEggs();
      return { ...settled, info: { isBigReward: 0 } };
    }
    if (id !== Operation.One && id !== Operation.All) return LEFT_TO_ROWS;
    const chosenPlaces = Array.isArray(places) ? (places as unknown[]) : [];
    const isWhole = (place: unknown): boolean => typeof place === "number" && data.eggList[place - 1]?.[1] === 0;
    const areDistinct = new Set(chosenPlaces).size === chosenPlaces.length;
    if (!chosenPlaces.length || !areDistinct || !chosenPlaces.every(isWhole)) return refuse(ErrorCode.BadRequest);
    const newData = structuredClone({ ...data, rewardRecode: [] }) as EggsData;
    const rareRewards: (readonly Triple[])[] = [];
    const rewardsOfEggs = (chosenPlaces as number[]).map((place) => {
      const [kind] = newData.eggList[place - 1]!;
      newData.eggList[place - 1] = [kind, 1];
      const pool = (kind === Egg.Golden ? t_eggpool1 : t_eggpool2).filter((prize) => stockOf(config, newData, prize) !== 0);
      const best = t_eggpool1.at(-1)!;
      const { prizes, missed } = luckyDraws(pool, 1, { best, missed: newData.baodicnt, sure: baodicnt });
      const { type, rewards } = prizes[0]!;
      newData.baodicnt = type === RARE ? 0 : missed;
      if (type === RARE) {
        tally(newData.rareItemCnt, { item: rewards[0]![1] }, { numb: 1 });
        rareRewards.push(rewards);
      }
      return rewards;
    });
    const settled = payTries(player, [cost], rewardsOfEggs);
    Object.assign(data, newData, { accCnt: data.accCnt + chosenPlaces.length });
    for (const rewards of rareRewards) addWin(player, rewards, world);
    countDeed({ player, world }, When.LuckGoldenEgg, chosenPlaces.length);
    return { ...settled, info: { isBigReward: Number(rareRewards.length > 0) } };
  },
});
