// Activities whose pages are in the folders of their features.
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { redWrap } from "@/rules/activity/redWrap";
import { shown } from "@/rules/activity/shown";
import { GuildModule } from "../../guild/GuildModule";
import { GuildRedEnvelopeView } from "../../guild/GuildRedEnvelopeView";
import { PlayerModule } from "../../player/PlayerModule";
import { PlayerModuleEventType } from "../../player/PlayerModuleEventType";
import { freeVipGift } from "../../recharge/vipLevels";
import { ActView94 } from "../../recharge/VipPrivilegeView";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";

activity(redWrap)([Act.RedWrap], {
  view: GuildRedEnvelopeView,
  // The tables may name another code, which then gets the same page.
  onEnterGame: () => activity(redWrap)([GuildModule.Ins.redEnvelopeActCode || Act.RedWrap], { view: GuildRedEnvelopeView }),
});
activity(shown)([Act.VipPrivilege], {
  view: ActView94,
  noticeFunc: () => !!freeVipGift(),
  onEnterGame: () => PlayerModule.Ins.addListener(PlayerModuleEventType.VipExpUpdate, () => ActivityModule.Ins.refresh([Act.VipPrivilege])),
});
