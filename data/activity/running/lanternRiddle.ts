import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { lanternRiddle } from "@/rules/activity/lanternRiddle";
import { running } from "../running";
import { rising } from "../taskRun";

const LEVELS = 10;

export default running(lanternRiddle)({
  code: Act.LanternRiddle, entrance: 19, after: 24, days: 7, title: "元宵点灯", banner: "点一盏，亮一片，你能全部点亮吗", look: ["red-paper-lantern", "gold"],
  help: "点击一盏灯笼，它和上下左右相邻的灯笼都会变换明暗，石头不受影响。把所有灯笼点亮，就能通关并获得奖励。随时可以重置本关。",
  config: ({ free }) => ({ t_level: rising(free, 3, LEVELS, 1).map((reward, i) => ({ id: i + 1, reward })) }),
});
