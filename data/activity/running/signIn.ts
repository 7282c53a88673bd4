import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { signIn } from "@/rules/activity/signIn";
import { SAUSAGE } from "../packs";
import { HERO } from "../prizes";
import { running } from "../running";

/** Each week ends with one whom nothing has brought before. */
const DOGS = [41001405, 41001506];

export default running(signIn)({
  code: Act.DailySignIn, entrance: 1, place: 1, after: 11, day: 15, days: 14, title: "签到", banner: "每天来看看，都有奖励",
  help: "每登录一天，就能领取下一份奖励。漏掉一天也不会少一份。",
  look: ["calendar", "blue"],
  config({ free }) {
    const [diamonds, sausages] = [free(1.2, 6), free(0.8, 6, SAUSAGE)];
    const week = [diamonds, sausages, diamonds, sausages, diamonds, sausages].flat();
    return DOGS.flatMap((dog) => [...week, ...free(0.65, 1, HERO(dog))]);
  },
});
