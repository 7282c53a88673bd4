import { AgentConfig } from "@/core/agent/AgentConfig";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { roleRecord } from "@/core/utils/sdks/roleRecord";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { i18n } from "@/extension/language/i18n";
import { NativeCaller } from "@/extension/native/NativeCaller";
import { openScreen } from "../common/openScreen";

/** Opens the customer service, which depends on region and platform. */
export function callService(): void {
  const { sdk } = SDKMgr.Ins;
  const { help, community } = AgentConfig.Ins.agent?.pages ?? {};
  const { area } = ZoneUtils.Ins;
  const isOn = (type: PerformType): boolean => !!SDKMgr.Ins.getPerformConfig(type, 0);
  const { sid, role_id } = roleRecord();
  if (area === ZoneType.JA && help) openPage(`${help}?oauth_token=${sessionQuery()}`, "sdk");
  else if (area === ZoneType.SEA && community) openPage(community);
  else if (isOn(PerformType.KefuInfoSwitch)) openScreen("KR_KefuPanel");
  else if (isOn(PerformType.KefuInfoSwitch2)) sdk.cmd({ type: "kefu", sid, role_id });
  else if (isOn(PerformType.CBKefu)) NativeCaller.Ins.call(JSON.stringify({ method: "kefu" }));
  else PopMgr.Ins.show(i18n("敬请期待"));
}
