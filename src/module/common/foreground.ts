import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Milliseconds in the background after which no old link is trusted. */
const LONG_ABSENCE = 300_000;

/** Back in front: after a short absence the game just goes on, after a long one with a new login. */
export function comeBack(away: number): void {
  AgentConfig.Ins.checkJsVer(() => {
    // The game has ended here, as when another device has taken over.
    if (SocketMgr.Ins.blockConnect) return;
    if (away >= LONG_ABSENCE) {
      AgentMgr.Ins.manualClose();
      UIMgr.Ins.open("NetRecontentView", UILayerType.Post, { manualConnect: true });
    } else if (SocketMgr.Ins.isConnecting) GameMgr.Ins.startPingSche();
    // A bare connection would not be logged in, and what happened meanwhile would be missing.
    else UIMgr.Ins.open("NetRecontentView", UILayerType.Post);
  });
}
