import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { share } from "../hangup/stages";
import { PLAIN_TICKET } from "./packs";
import { featureOf } from "./running";

const DAYS = 100;
/** Ten a day are a thousand draws. */
const reward = share(featureOf(Act.HundredDaysLogin), 0.9, { goods: PLAIN_TICKET });

export default Array.from({ length: DAYS }, (_, i) => ({ id: i + 1, reward }));
