import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EGuildActionLogType_Guild_Enum as Log, type SGuildActionLog_Guild_S2C } from "@/proxy/proto/GuildProto";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { GuildModule } from "./GuildModule";

/** An entry of the log, or the date above the following entries. */
export interface GuildLogItemVo {
  partition: boolean;
  operDateStr?: string;
  logInfo?: SGuildActionLog_Guild_S2C;
}

const TEXTS: Partial<Record<number, string>> = {
  [Log.Quit]: "退出了联盟", [Log.Join]: "加入了联盟", [Log.Devote]: "进行了签到", [Log.TickOut]: "被踢出了联盟",
};

@RefClass
export class GuildLogItem extends bind(BaseComponent<GuildLogItemVo>, { bg_img: Node, content_lb: GameLabel }) {
  override onEnable(): void {
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event: number, [record]: EventArgs) => {
      const { logInfo } = this.data ?? {};
      if (logInfo && record?.baseInfo?.playerId === logInfo.playerId) this.showText(logInfo, record.baseInfo.name);
    });
  }

  override setData(entry: GuildLogItemVo): void {
    super.setData(entry);
    const { bg_img, content_lb } = this.ui;
    const { partition, operDateStr = "", logInfo = {} } = entry;
    bg_img.active = partition;
    Object.assign(content_lb, partition ? { fontSize: 26, string: `·${operDateStr}` } : { fontSize: 24 });
    content_lb.node.color = partition ? 0xedc800 : 0xffffff;
    if (partition) return;
    const { playerId = 0 } = logInfo;
    const player = GuildModule.Ins.getMemberByPlayerId(playerId) ?? PlayerModule.Ins.getPublicPlayerData(playerId, Feature.Guild);
    this.showText(logInfo, player?.baseInfo?.name);
  }

  /** The name of a former member is filled in once the server has sent it. */
  private showText({ dt = 0, logType = 0 }: SGuildActionLog_Guild_S2C, name = "…"): void {
    this.ui.content_lb.string = `${TimerManager.Ins.format(dt, "h:mm:ss")}  ${name}${i18n(TEXTS[logType] ?? "")}`;
  }
}
