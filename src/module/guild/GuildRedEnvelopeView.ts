import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { PublicPlayerInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import type { redWrap } from "@/rules/activity/redWrap";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { ActivityBasePanel } from "../activity/base/ActivityBasePanel";
import { RewardList } from "../common/entites/RewardList";
import { openScreen } from "../common/openScreen";
import { findPlayer } from "../player/findPlayer";
import { SummonerUtils } from "../summoner/SummonerUtils";

/** A member's red packet for the guild, with its possible content. */
@RefClass
export class GuildRedEnvelopeView extends bind(ActivityBasePanel<typeof redWrap>, {
  bgeffect: GameSpine,
  playerSpine: RoleSpine,
  playerName: GameLabel,
  detailBtn: GameButton,
  openBtn: CommonButtonComponent,
  redEnvelopeNum: GameLabel,
}) {
  static readonly demo = { activityCode: Act.RedWrap };
  override skinName = "guild/prefabs/view/guildRedEnvelopeView";

  override addEvents(): void {
    super.addEvents();
    const { openBtn, detailBtn, bgeffect } = this.ui;
    this.undo(playOnce(bgeffect, "ui_yxqd_lmhb_di", () => bgeffect.repeat("ui_yxqd_lmhb")));
    this.onPress(openBtn, () => this.operate({}));
    this.onPress(detailBtn, () =>
      openScreen("CommonRewardPreviewView", {
        entityList: new RewardList(this.config.t_reward_n.flatMap(({ rewards: [first] }) => first ?? [])),
        tip: i18n("随机获得其中一种奖励"),
      }),
    );
    this.listen(ActivityModule.Ins, ActivityModuleEventType.ON_OPE_CB, (_event, [[request], reply]) => {
      if (request?.code === this.code && !reply.clientReward) PopMgr.Ins.show(i18n("红包领取次数已达上限"));
    });
  }

  override draw(): void {
    const { playerSpine, playerName, redEnvelopeNum } = this.ui;
    const { remaining: remainingPackets = 0 } = this.rows[0]!;
    const { playerId } = this.data;
    if (remainingPackets <= 0 || !playerId) return this.close();
    redEnvelopeNum.string = i18n`剩余可领取${remainingPackets}份`;
    playerSpine.node.active = false;
    playerName.string = "";
    findPlayer(this, playerId, (giver) => this.showGiver(giver));
  }

  private showGiver({ baseInfo: { name = "", dermaCode } = {} }: PublicPlayerInfo_PlayerInfo_S2C): void {
    const { playerSpine, playerName } = this.ui;
    playerName.string = name;
    playerSpine.node.active = true;
    playerSpine.qualityLevel = SummonerUtils.getSummonerModelQuality();
    playerSpine.source = SummonerUtils.getSummonerSkinPath(dermaCode ?? 0);
    playerSpine.repeat(ROLE_ACTION.DJ);
  }
}
