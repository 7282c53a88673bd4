import { AgentMgr } from "@/core/agent/AgentMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import type { PushRechargeSuccessP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { purchasePorts } from "@/proxy/proxy/PlayerInfoProxy";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeMgr } from "./RechargeMgr";
import { RechargeModule, RechargeModuleEventType } from "./RechargeMoudle";

/** Seconds that a payment waits for the player's record. */
const RECORD_WAIT = 3;

purchasePorts.delivered.fill(() => {
  RechargeMgr.Ins.getGoodList();
  RechargeModule.Ins.dispatchEvent(RechargeModuleEventType.PushRechargePPush);
});
purchasePorts.paid.fill((order) => {
  if (PlayerModule.Ins.playerInfo) confirmPayment(order);
  else TimeMgr.Ins.callLater(RECORD_WAIT, () => confirmPayment(order));
});

/** Reports a paid order to the game and the platform. */
function confirmPayment({ orderId, usdAmount = 0 }: PushRechargeSuccessP_PlayerInfo_S2C): void {
  RechargeModule.Ins.dispatchEvent(RechargeModuleEventType.PushRechargeSuccessPPush, orderId);
  const { playerInfo } = PlayerModule.Ins;
  const { selectServer, account } = AgentMgr.Ins;
  SDKMgr.Ins.sdk.cmd({
    type: "receivingGoods",
    usd_amount: usdAmount / 10000,
    order_id: orderId,
    sid: selectServer?.area ?? 0,
    role_id: playerInfo?.playerId,
    role_level: playerInfo?.level ?? 0,
    role_name: playerInfo?.name,
    account,
  });
  NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.RechargeSuccess);
  NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Recharge);
}
