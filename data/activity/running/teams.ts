import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { teamBoss, teamIdle, teamScore } from "@/rules/activity/teams";
import { HOUR } from "@/rules/serverZone";
import { creepCode } from "../../hangup/enemies";
import { SAUSAGE } from "../packs";
import { type Plan, running } from "../running";
import { rising } from "../taskRun";

const WEEK = 7;
const SOULS = 12;
const TEN_MINUTES = 600;
/** The stages that the sections are as strong as. */
const LEVELS = [30, 36, 40, 44, 48, 51, 54, 56, 58, 60];
const BOSSES = [2207, 2212, 2205, 2209, 2210, 2203, 2206, 2208, 2201, 2202];
const CHESTS = ["green", "green", "blue", "purple", "orange"];

const help = "1.创建或加入一支队伍，最多三名队员。\n2.队长发起挑战，队员依次出战，直到有人获胜。\n3.每通过一关，每位队员都可以领取一份奖励。";
const hunt = (run: Omit<Plan, "days" | "after" | "help">) =>
  running(teamBoss)({
    ...run, after: 24, days: WEEK, help,
    config({ free }) {
      const rewards = free(3, LEVELS.length);
      return LEVELS.map((level, i) => [i + 1, level, JSON.stringify([[creepCode(BOSSES[i]!), 1], [creepCode(2101), 0]]), rewards]);
    },
  });

export default [
  hunt({ code: Act.TeamBoss, entrance: 13, title: "组队挑战", banner: "三只狗，一个首领", look: ["ogre", "red"] }),
  hunt({ code: 1370, entrance: 17, title: "酷暑挑战", banner: "冰雪乐园里，只有火山还在冒烟", look: ["volcano", "red"] }),
  hunt({ code: 2370, entrance: 21, title: "鹊桥挑战", banner: "踏过鹊桥，一起去庆生", look: ["bird", "pink"] }),
  running(teamScore)({
    code: Act.TeamRecharge, entrance: 20, after: 24, days: WEEK, title: "组队达标", banner: "大家的积分，一起算", look: ["handshake", "orange"],
    help: "1.队员在积分达人中获得的积分都会计入队伍。\n2.队伍总积分达标后，奖励会寄到每位队员的邮箱。",
    config({ free }) {
      const [diamonds, sausages] = [rising(free, 1.4, CHESTS.length, 1), free(0.6, CHESTS.length, SAUSAGE)];
      const looks = CHESTS.map((color) => [`item/chest_${color}`, `item/opened_${color}`] as const);
      return [looks.map((look, i) => [i + 1, [60, 150, 300, 500, 800][i]!, [...diamonds[i]!, ...sausages], look])];
    },
  }),
  running(teamIdle)({
    code: Act.TeamHangUp, entrance: 15, after: 24, days: WEEK, title: "组队挂机", banner: "人越多，攒得越快", look: ["sleeping-face", "blue"],
    help: "1.奖励随时间累积，八小时后装满。\n2.队员越多，效率越高。\n3.累积十分钟后就可以领取。",
    config: ({ free }) => [
      [[free(3, 1008, [1, SOULS, 0.1])[0]!]], [60, 70, 80, 90, 100].map((percent) => [null, null, percent]), 8 * HOUR, TEN_MINUTES,
    ],
  }),
];
