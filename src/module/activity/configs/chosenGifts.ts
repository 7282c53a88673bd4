import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { chosenGifts } from "@/rules/activity/chosenGifts";
import { activity } from "../ActivityConfig";

activity(chosenGifts)([Act.CustomizedGift], {});
