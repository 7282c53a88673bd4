import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { share } from "../hangup/stages";

const DAYS = 100;
/** Ten a day are a thousand draws. */
const reward = share(100000 + Act.HundredDaysLogin, 3, { goods: [3, 30000101, 3.3] });

export default Array.from({ length: DAYS }, (_, i) => ({ id: i + 1, reward }));
