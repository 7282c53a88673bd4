import { pop } from "@/component/effects/pop";
import { UIMgr } from "@/core/manager/UIMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { MathUtils } from "@/extension/utils/MathUtils";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../common/openScreen";
import { GuildModule } from "../../guild/GuildModule";
import { getGuildFortressRankConfig } from "../FortressRanks";
import { type EndedWar, GuildFortressModule } from "../GuildFortressModule";

const SECONDS = { untilTitles: 0.5, figures: 0.2, untilClosed: 5 };

/** Result of a war for the player's guild. The rankings open after it. */
@RefClass
export class GuildFortressResultView extends bind(BasePanel, {
  retEffect: GameSpine, winTitleTxt1: Node, winTitleTxt2: Node, loseTitleTxt1: Node, loseTitleTxt2: Node, bottomInfoGp: Node,
  guildBg: GameSprite, guildIcon: GameSprite, guildName: GameLabel, serverName: GameLabel, fightTxt: GameLabel, rankTxt: GameLabel,
  attactBuildTxt: GameLabel, attactPlayerTxt: GameLabel, closeTips: GameLabel,
}) {
  override skinName = "guildFortress/prefabs/guildFortressResultView";
  private war: EndedWar | undefined;

  private get result(): EndedWar["result"] {
    return this.war?.result ?? GuildFortressModule.Ins.warResult ?? {};
  }

  override updateView(war?: EndedWar): void {
    this.war = war;
    const { retEffect, winTitleTxt1, winTitleTxt2, loseTitleTxt1, loseTitleTxt2, bottomInfoGp, closeTips } = this.ui;
    const isWon = this.result.guildRank === 1;
    for (const part of [winTitleTxt1, winTitleTxt2, loseTitleTxt1, loseTitleTxt2, bottomInfoGp]) part.active = false;
    closeTips.string = "";
    UIMgr.Ins.close("GuildFortressBattleInfoTipsView");
    retEffect.restart(isWon ? "shengli" : "shibai");
    this.after(SECONDS.untilTitles, () => {
      for (const title of isWon ? [winTitleTxt1, winTitleTxt2] : [loseTitleTxt1, loseTitleTxt2]) {
        title.active = true;
        pop(title);
      }
      this.showFigures();
    });
  }

  private showFigures(): void {
    const { ui } = this;
    const { guildRank = 0, guildScore = 0, totalKillCount = 0 } = this.result;
    // Without having seen the battle, the client only knows the guild's own data.
    const { guild } = GuildModule.Ins.playerGuildDetail ?? {};
    const { name = "", serverId = 0, fight = 0, icon, avatar } = this.war?.guild ?? { ...guild, fight: guild?.fightCap };
    ui.guildName.string = name;
    ui.serverName.string = i18n`【S${serverId}】`;
    ui.fightTxt.string = powerText(fight);
    ui.guildBg.source = icon ? ResPathUtils.getShuzhiPath(icon) : "";
    ui.guildIcon.source = avatar ? ResPathUtils.getShuzhiPath(avatar) : "";
    ui.rankTxt.string = guildRank
      ? i18n`联盟积分排名：第${MathUtils.formatNumToCharacter(guildRank)}名`
      : i18n("俱乐部积分排名：暂无排名");
    ui.attactBuildTxt.string = i18n`占据堡垒点数：${guildScore}`;
    ui.attactPlayerTxt.string = i18n`个人击杀：${totalKillCount}`;
    ui.bottomInfoGp.active = true;
    ui.bottomInfoGp.opacity = 0;
    tween(ui.bottomInfoGp).to(SECONDS.figures, { opacity: 255 }).start();
    let remainingSeconds = SECONDS.untilClosed;
    const showCountdown = (): void => {
      ui.closeTips.string = i18n`${remainingSeconds}秒钟后自动关闭`;
    };
    showCountdown();
    this.every(1, () => {
      remainingSeconds--;
      if (remainingSeconds > 0) showCountdown();
      else this.close();
    });
  }

  override perClose(): void {
    UIMgr.Ins.close("GuildFortressMainView");
    openScreen("CommonRankAndRewardPanel", { viewConfig: getGuildFortressRankConfig(this.war) });
  }
}
