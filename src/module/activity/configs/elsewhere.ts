// Pages that stand with their features.
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { redWrap } from "@/rules/activity/redWrap";
import { shown } from "@/rules/activity/shown";
import { GuildRedEnvelopeView } from "../../guild/GuildRedEnvelopeView";
import { ActView94 } from "../../recharge/VipPrivilegeView";
import { activity } from "../ActivityConfig";

activity(redWrap)([Act.RedWrap], { view: GuildRedEnvelopeView });
activity(shown)([Act.VipPrivilege], { view: ActView94 });
