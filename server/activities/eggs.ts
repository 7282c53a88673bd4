import type { Triple } from "@/config/table";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { Egg, eggs, type EggsData, Operation, RARE, stockOf } from "@/rules/activity/eggs";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { payTries } from "../activity/tries";
import { wins } from "../activity/wins";
import { luckyDraws, randomOf } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const EGGS = 9;
const GOLDEN_EGGS = 4;
const { all: lately, add: addWin } = wins("GoldenEggs");

function lay(): EggsData["eggList"] {
  const golden = new Set<number>();
  while (golden.size < GOLDEN_EGGS) golden.add(randomOf(Array.from({ length: EGGS }, (_, i) => i)));
  return Array.from({ length: EGGS }, (_, i) => [golden.has(i) ? Egg.Golden : Egg.Silver, 0]);
}

export default operations(eggs)({
  firstData: () => ({ eggList: lay() }),
  refresh: ({ data, world }) => void (data.rewardRecode = lately(world)),
  ranked: { figure: ({ accCnt }) => accCnt, perStage: 1 },
  onClaim: ({ data }, { id }) => void data.accItemInfo.push(id),
  operate({ config, data, player, world }, { id, times: places }) {
    const { t_const: { cost: [cost], refreshcost, refreshrewards, baodicnt }, t_eggpool1, t_eggpool2 } = config;
    if (id === Operation.Refresh) {
      const settled = settle(player, refreshcost, refreshrewards);
      data.eggList = lay();
      return { ...settled, info: { isBigReward: 0 } };
    }
    if (id !== Operation.One && id !== Operation.All) return undefined;
    const chosen = Array.isArray(places) ? (places as unknown[]) : [];
    const isWhole = (place: unknown): boolean => typeof place === "number" && data.eggList[place - 1]?.[1] === 0;
    if (!chosen.length || new Set(chosen).size < chosen.length || !chosen.every(isWhole)) return refuse(ErrorCode.BadRequest);
    const after = structuredClone({ ...data, rewardRecode: [] }) as EggsData;
    const rare: (readonly Triple[])[] = [];
    const found = (chosen as number[]).map((place) => {
      const egg = after.eggList[place - 1]!;
      egg[1] = 1;
      const pool = (egg[0] === Egg.Golden ? t_eggpool1 : t_eggpool2).filter((prize) => stockOf(config, after, prize) !== 0);
      const best = t_eggpool1.at(-1)!;
      const { prizes: [prize], missed } = luckyDraws(pool, 1, { best, missed: after.baodicnt, sure: baodicnt });
      const isRare = prize!.type === RARE;
      after.baodicnt = isRare ? 0 : missed;
      if (isRare) {
        tally(after.rareItemCnt, { item: prize!.rewards[0]![1] }, { numb: 1 });
        rare.push(prize!.rewards);
      }
      return prize!.rewards;
    });
    const settled = payTries(player, [cost], found);
    Object.assign(data, after, { accCnt: data.accCnt + chosen.length });
    for (const rewards of rare) addWin(player, rewards, world);
    countDeed({ player, world }, When.LuckGoldenEgg, chosen.length);
    return { ...settled, info: { isBigReward: Number(rare.length > 0) } };
  },
});
