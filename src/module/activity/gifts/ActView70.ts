import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { gifts } from "@/rules/activity/gifts";
import { activity } from "../ActivityConfig";
import { ActView6 } from "./ActView6";
import { isAnyFree } from "./packs";

/** Discounted gift bags. */
@RefClass
export class ActView70 extends ActView6 {}

activity(gifts)([Act.DiscountGiftBag], { view: ActView70, noticeFunc: isAnyFree });
