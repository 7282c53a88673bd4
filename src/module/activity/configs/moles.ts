import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isAffordable } from "@/rules/activity/exchange";
import { moles } from "@/rules/activity/moles";
import { activity } from "../ActivityConfig";

activity(moles)([Act.WhacMole, Act.WhacMole1, ActCodeEnum.Act2362], {
  noticeFunc: (given) => Object.keys(given.data.giftMap ?? {}).length > 0 || isAffordable(given),
  litBy: (_code, { t_const }) => t_const.ext_code,
});
