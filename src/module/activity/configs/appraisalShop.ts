import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { exchange } from "@/rules/activity/exchange";
import { activity } from "../ActivityConfig";

activity(exchange)([Act.FantasticExchangeShop], {});
