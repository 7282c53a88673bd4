import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { darkCells, flowers, isFull, linesOf, Operation } from "@/rules/activity/flowers";
import { multiply } from "@/rules/costs";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { requestedTries } from "../activity/tries";
import { randomOf } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const TEN = 10;

export default operations(flowers)({
  ranked: { figure: ({ strokes }) => strokes, residentPace: 1 },
  operate({ config, data, player, world }, args) {
    const dark = darkCells(config, data.arr);
    if (args.id === Operation.Reset) {
      if (dark.length) refuse(ErrorCode.NotReached);
      Object.assign(data, { arr: [], arr2: [] });
      return {};
    }
    if (args.id !== Operation.Stroke) return LEFT_TO_ROWS;
    const { side, finds, prizes, cost, costOfTen } = config;
    const num = Math.min(requestedTries(args), dark.length);
    if (!num) refuse(ErrorCode.Limit);
    const turned = [...data.arr];
    for (let i = 0; i < num; i++) turned.push(randomOf(dark.filter((cell) => !turned.includes(cell))));
    const newLines = linesOf(side)
      .map((line, i) => ({ ...line, rewards: prizes[i] ?? [] }))
      .filter((line) => isFull(line, turned) && !isFull(line, data.arr));
    const cellRewards = Array.from({ length: num }, () => randomOf(finds));
    const lineRewards = newLines.flatMap(({ rewards }) => rewards);
    const settled = settle(player, num === TEN ? costOfTen : multiply(cost, num), [...cellRewards, ...lineRewards]);
    Object.assign(data, { arr: turned, arr2: newLines.map(({ prize }) => prize), strokes: data.strokes + num });
    countDeed({ player, world }, When.DogSendFlowersTimes, num);
    countDeed({ player, world }, When.FlowersLineTimes, newLines.length);
    return settled;
  },
});
