import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { dice, ringOf, roundsOf } from "@/rules/activity/dice";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { countDeed } from "../deeds";
import { randomInt } from "../random";

const SIDES = 6;

export default operations(dice)({
  onClaim({ config, data }) {
    data.paid = roundsOf(config, data);
  },
  ranked: { figure: ({ walked }) => walked, residentPace: 4 },
  operate({ config, data, player, world, rows }, args) {
    if (!("times" in args)) return LEFT_TO_ROWS;
    const steps = Array.from({ length: requestedTries(args) }, () => 1 + randomInt(SIDES));
    const { length } = ringOf(config);
    let { walked } = data;
    const rewards = steps.map((step) => {
      walked += step;
      return config.cells.find(({ index }) => index === walked % length)?.rewards ?? [];
    });
    const settled = payTries(player, rows.at(-1)!.costs!, rewards);
    const previousRounds = roundsOf(config, data);
    Object.assign(data, { id: walked % length, steps, walked });
    countDeed({ player, world }, When.MonopolyWalkTimes, steps.length);
    countDeed({ player, world }, When.MonopolyWalkRound, roundsOf(config, data) - previousRounds);
    return settled;
  },
});
