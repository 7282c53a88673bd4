import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameHttp } from "@/core/http/GameHttp";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeModule } from "./RechargeMoudle";

/** The way to the goods sold for money. */
export class RechargeMgr extends BaseLog {
  static get Ins(): RechargeMgr {
    return ins(RechargeMgr);
  }

  /** Asks for the list again. */
  getGoodList(): void {
    const server = String(AgentMgr.Ins.selectServer?.s_id ?? "");
    const params = new Dictionary<string, string>();
    params.add("action", "pay_goods_list");
    params.add("area", server);
    params.add("server_id", server);
    params.add("playerId", String(PlayerModule.Ins.playerInfo?.playerId ?? ""));
    GameHttp.get(HostType.Recharge, params, (error, text) => {
      if (error) return this.logWarning("pay_goods_list", error);
      try {
        RechargeModule.Ins.goodList = JSON.parse(text);
      } catch {
        this.logWarning("pay_goods_list: not a list");
      }
    });
  }
}
