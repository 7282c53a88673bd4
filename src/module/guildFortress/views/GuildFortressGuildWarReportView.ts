import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildMemberFightRecordR_GuildFortress_S2C as Records } from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { openScreen } from "../../common/openScreen";
import { PlayerRow } from "../../player/PlayerRow";

interface Report {
  playerId: number;
  playerNama: string;
  avatar?: string;
  killNum: number;
  attactNum: number;
  gameId: number;
}

/** Row of a member's points. */
@RefClass
export class GuildFortressGuildWarReportItemComp extends bind(PlayerRow, { attackLb: GameLabel, btn_check: CommonButtonComponent }) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_check, () => openScreen("GuildFortressWarDetailView", this.data));
  }

  override setData(report: Report): void {
    super.setData(report);
    const { playerId, playerNama: name, avatar, killNum, attactNum } = report;
    this.showBaseInfo({ playerId, name, avatar }, i18n`击杀次数:${killNum}`);
    this.ui.attackLb.string = i18n`攻城次数:${attactNum}`;
  }
}

/** Results of the guild's members in a round, the best first. Round 0 is the current one. */
@RefClass
export class GuildForTressGuildWarReportView extends bind(BasePanel, { reportList: ScrollerListComponent }) {
  override skinName = "guildFortress/prefabs/guildFortressGuildWarReportView";
  private gameId = 0;

  override updateView({ gameId = 0 }: { gameId?: number } = {}): void {
    this.gameId = gameId;
    this.ui.reportList.replaceAll([]);
    const show = (reply: Records): void => {
      if (this.gameId === gameId) this.show(reply);
    };
    const { Ins } = GuildFortressProxy;
    if (gameId) Ins.HistoryGuildMemberFightRecordRequest({ gameId }, [show]);
    else Ins.GuildMemberFightRecordRequest([show]);
  }

  private show({ records }: Records): void {
    const killPoints = ConfigMgr.getConstJson<number>("GuildFortressFightPVPPersonalWinScore") ?? 10;
    const capturePoints = ConfigMgr.getConstJson<number>("GuildFortressFightPVEPersonalScore") ?? 1;
    const scoreOf = ({ killNum, attactNum }: Report): number => killNum * killPoints + attactNum * capturePoints;
    const reports = [...(records ?? [])].map(({ info, totalKillCount: killNum = 0, totalCaptureCount: attactNum = 0 }): Report => {
      const { playerId = 0, name: playerNama = "", avatar } = info ?? {};
      return { playerId, playerNama, avatar, killNum, attactNum, gameId: this.gameId };
    });
    this.ui.reportList.replaceAll(reports.sort((a, b) => scoreOf(b) - scoreOf(a)));
  }
}
