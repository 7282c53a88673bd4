import type { Triple } from "../../../src/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { signIn } from "@/rules/activity/signIn";
import { share } from "../../hangup/stages";
import { running } from "../running";

const DAYS = 14;
const [SAUSAGE, FINE_TICKET] = [30000201, 30000102];
const gift = (percent: number, days: number, goods?: Triple): Triple =>
  share(100000 + Act.DailySignIn, percent, { times: days / DAYS, goods })[0]!;

const [diamonds, sausages, ticket] = [gift(1.2, 6), gift(0.8, 6, [3, SAUSAGE, 10]), gift(1.3, 2, [3, FINE_TICKET, 100])];
const week = [diamonds, sausages, diamonds, sausages, diamonds, sausages, ticket];

export default running(signIn)({
  code: Act.DailySignIn, entrance: 1, place: 1, after: 11, day: 1, days: DAYS, title: "签到", banner: "每天来看看，都有奖励",
  look: ["calendar", "blue"],
  config: [...week, ...week],
});
