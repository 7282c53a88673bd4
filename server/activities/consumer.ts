import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { consumer, consumerByChoice, roundsOf, tasksOf } from "@/rules/activity/consumer";
import type { Task } from "@/rules/activity/tasks";
import { LEFT_TO_ROWS, operations, type PlayerActivity } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { profile } from "../profile";

/** Paying players have higher targets and rewards. */
const typeOf = (player: Player): number => (profile(player).vipLevel ? 2 : 1);
const chosenTasks = ({ config, data: { consumerRewardType: type } }: PlayerActivity<typeof consumer>): readonly Task[] =>
  type ? tasksOf(config, type) : [];

const hooks = {
  tasks: (activity: PlayerActivity<typeof consumer>) => chosenTasks(activity).map(({ code, when }) => [code, when] as const),
  onDeed(activity: PlayerActivity<typeof consumer>, kind: When, num: number): void {
    if (chosenTasks(activity)[0]?.when === kind) activity.data.totalGrade += num;
  },
  onClaim({ config, data }: PlayerActivity<typeof consumer>, { id }: { id: number }): void {
    data.tasks.find((task) => task.code === id)!.targeted = true;
    if (data.tasks.some(({ targeted }) => !targeted)) return;
    data.roundNum++;
    if (data.roundNum >= roundsOf(config, data.consumerRewardType)!) return;
    // What was spent beyond a round counts for the next one.
    const highestTarget = Math.max(...tasksOf(config, data.consumerRewardType).map(({ target }) => target));
    data.tasks = data.tasks.map(({ code, key }) => ({ code, key: Math.max(key - highestTarget, 0), targeted: false }));
  },
};

export default [
  operations(consumer)({ ...hooks, firstData: ({ player }) => ({ consumerRewardType: typeOf(player) }) }),
  operations(consumerByChoice)({
    ...hooks,
    firstData: () => ({ consumerRewardType: 0 }),
    operate({ config: { types }, data }, { id }) {
      if (id === undefined) return LEFT_TO_ROWS;
      if (data.consumerRewardType || !types.some(({ type }) => type === id)) refuse(ErrorCode.BadRequest);
      data.consumerRewardType = id as number;
      return {};
    },
  }),
];
