import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { openScreen } from "./openScreen";

/** Milliseconds in the background after which the connection isn't reused. */
const LONG_ABSENCE_MILLISECONDS = 300_000;

/** Called when the game returns to the foreground. After a long absence it logs in again. */
export function resumeGame(awayMilliseconds: number): void {
  AgentConfig.Ins.checkJsVer(() => {
    // The game has ended here, as when another device has taken over.
    if (SocketMgr.Ins.blockConnect) return;
    if (awayMilliseconds >= LONG_ABSENCE_MILLISECONDS) {
      AgentMgr.Ins.manualClose();
      openScreen("NetRecontentView", { manualConnect: true }, UILayerType.Post);
    } else if (SocketMgr.Ins.isConnecting) GameMgr.Ins.startPingSche();
    // Connecting alone wouldn't log in, and would miss what has happened since.
    else UIMgr.Ins.open("NetRecontentView", UILayerType.Post);
  });
}
