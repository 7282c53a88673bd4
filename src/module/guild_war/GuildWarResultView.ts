import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { GuildBaseView } from "../guild/guildScreens";
import { GuildModule } from "../guild/GuildModule";
import { GuildWarVersus } from "./components/GuildWarVersus";
import { GuildWarModule } from "./GuildWarModule";

interface Vo {
  myGuild?: Guild;
  /** None with a bye. */
  enemyGuild?: Guild;
  score: readonly [own: number, other: number];
  result?: Result;
  breakRouteNum: number;
  /** Reason why there is no reward. */
  unpaid?: string;
}

interface Look {
  text: string;
  rewards: string;
  sound: string;
  badge: string;
  effect: string;
}

const WON: Look = { text: "胜利", rewards: "GuildWarWinRewards", sound: AudioConfig.Battle_Win, badge: "win", effect: "result/result" };
const LOST: Look = { text: "失败", rewards: "GuildWarLoseRewards", sound: AudioConfig.Battle_Fail, badge: "lose", effect: "lost/lost" };
const DRAWN: Look = { text: "平局", rewards: "GuildWarDrawRewards", sound: AudioConfig.Battle_Win, badge: "draw", effect: "draw/draw" };
const LOOKS: Partial<Record<Result, Look>> = { [Result.EBattleResultWin]: WON, [Result.EBattleResultLose]: LOST };

/** Result of a round for the player's guild. Its rewards come by mail. */
@RefClass
export class GuildWarResultView extends bind(GuildBaseView, {
  versus: GuildWarVersus,
  lb_title: GameLabel,
  badge: GameSprite,
  result_eff: GameSpine,
  mask: Node,
  rewards_lb: GameLabel,
  rewards: ListView,
  mvp_btn_l: GameButton,
  mvp_btn_r: GameButton,
}) {
  override skinName = "guild_war/prefabs/view/guild_war_result_view";
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  static override demo(): Vo {
    const { guild } = GuildModule.Ins.playerGuildDetail ?? {};
    return { myGuild: guild, enemyGuild: guild, score: [2, 1], result: Result.EBattleResultWin, breakRouteNum: 2 };
  }

  private round = 0;
  private guildIds: (number | undefined)[] = [];

  override addEvents(): void {
    const { mvp_btn_l, mvp_btn_r } = this.ui;
    [mvp_btn_l, mvp_btn_r].forEach((button, i) => {
      this.onPress(button, () => openScreen("GuildWarMvpView", { round: this.round, guildIds: [this.guildIds[i] ?? 0] }));
    });
  }

  override updateView({ myGuild, enemyGuild, score, result, breakRouteNum, unpaid }: Vo): void {
    const { ui } = this;
    const { text, rewards, sound, badge, effect } = LOOKS[result!] ?? DRAWN;
    this.round = GuildWarModule.Ins.curRoundPhaseTiemInfo?.roundNum ?? 1;
    this.guildIds = [myGuild?.id, enemyGuild?.id];
    // Without an opponent there are no best fighters.
    ui.mvp_btn_l.node.active = ui.mvp_btn_r.node.active = !!enemyGuild;
    const [myScore, enemyScore] = score;
    const lines = [i18n`攻破${myScore}路`, i18n`攻破${enemyScore}路`] as const;
    ui.versus.setData({ left: myGuild, right: enemyGuild, nobody: i18n("轮空"), lines });
    ui.lb_title.string = i18n(text);
    ui.badge.source = `guild_war/new_ui/ui_atlas/gjls_img_${badge}`;
    ui.result_eff.source = `guild_war/new_spine/${effect}`;
    this.undo(playOnce(ui.result_eff, "ui_shengli_cx", () => ui.result_eff.repeat("ui_shengli_xh")));
    const resultRewards = ConfigMgr.getConstJson<Triple[]>(rewards) ?? [];
    const breakRewards = ConfigMgr.getConstJson<Triple[][]>("GuildWarBreakRewards")?.[breakRouteNum - 1] ?? [];
    ui.rewards.dataProvider = GeneralConfig.convertRewardList(unpaid ? [] : [...resultRewards, ...breakRewards]);
    ui.rewards_lb.string = unpaid || i18n("奖励已通过邮件发放");
    AudioMgr.Ins.playSound(sound);
    ui.mask.scaleY = 0;
    tween(ui.mask).delay(0.2).to(0.3, { scaleY: 1 }).start();
  }
}
