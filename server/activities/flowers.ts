import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { darkCells, flowers, isFull, type Line, linesOf, Operation } from "@/rules/activity/flowers";
import { multiply } from "@/rules/costs";
import { operations } from "../activity/operations";
import { requestedTries } from "../activity/tries";
import { randomOf } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

const TEN = 10;

export default operations(flowers)({
  ranked: { figure: ({ strokes }) => strokes, perStage: 1 },
  operate({ config, data, player, world }, args) {
    const dark = darkCells(config, data.arr);
    if (args.id === Operation.Reset) {
      if (dark.length) refuse(ErrorCode.NotReached);
      Object.assign(data, { arr: [], arr2: [] });
      return {};
    }
    if (args.id !== Operation.Stroke) return undefined;
    const { side, finds, prizes, once, ten } = config;
    const num = Math.min(requestedTries(args), dark.length);
    if (!num) refuse(ErrorCode.Limit);
    const turned = [...data.arr];
    for (let i = 0; i < num; i++) turned.push(randomOf(dark.filter((cell) => !turned.includes(cell))));
    const isNew = (line: Line): boolean => isFull(line, turned) && !isFull(line, data.arr);
    const full = linesOf(side).flatMap((line, i) => (isNew(line) ? { line, prize: prizes[i] ?? [] } : []));
    const found = Array.from({ length: num }, () => randomOf(finds));
    const settled = settle(player, num === TEN ? ten : multiply(once, num), [...found, ...full.flatMap(({ prize }) => prize)]);
    Object.assign(data, { arr: turned, arr2: full.map(({ line }) => line.prize), strokes: data.strokes + num });
    countDeed({ player, world }, When.DogSendFlowersTimes, num);
    countDeed({ player, world }, When.FlowersLineTimes, full.length);
    return settled;
  },
});
