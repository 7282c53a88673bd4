import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { EliminationArenaConstLO } from "@/config/arena";
import { BasePanel } from "@/core/view/BasePanel";
import { List } from "@/extension/basecore/List";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RewardList } from "../common/entites/RewardList";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule } from "./EliminationArenaModule";

/** Red packets of the latest winners, one after the other. */
@RefClass
export class HighPVPRedBagView extends bind(BasePanel, {
  lb_title: GameLabel, bgeffect: GameSpine, playerSpine: RoleSpine, playerName: GameLabel, detailBtn: GameButton, help: HelpButtonComponent,
  openBtn: CommonButtonComponent, redEnvelopeNum: GameLabel,
}) {
  static override demo(): void {
    const { playerInfo } = PlayerModule.Ins;
    EliminationArenaModule.Ins.redPacketDataBack({ playerIds: List.of([playerInfo!.playerId!]), baseInfos: List.of([playerInfo!]) });
  }

  override skinName = "guild/prefabs/view/guildRedEnvelopeView";
  /** Player whose packet is shown. */
  private giverId = 0;

  override addEvents(): void {
    const { bgeffect, detailBtn, openBtn } = this.ui;
    bgeffect.repeat("ui_yxqd_lmhb");
    this.onPress(openBtn, () => EliminationArenaModule.Ins.receiveRedPacketRequest({ playerId: this.giverId }));
    this.onPress(detailBtn, () => {
      const rewards = EliminationArenaConstLO.rows[0]?.RedEnvelope?.at(-1) ?? [];
      const entityList = new RewardList(rewards.flatMap(([triples]) => triples.flat()));
      openScreen("CommonRewardPreviewView", { entityList, tip: i18n("随机获得其中一种奖励") });
    });
    this.listen(EliminationArenaModule.Ins, Event.redBagInfoUpdate, () => this.updateView());
  }

  override updateView(): void {
    const { lb_title, help, playerSpine, playerName, redEnvelopeNum } = this.ui;
    const { playerIds, baseInfos } = EliminationArenaModule.Ins.pvpRedBagInfo ?? {};
    lb_title.string = i18n("武神红包");
    help.moduleId = Feature.EliminationArenaClient;
    const [giverId] = playerIds ?? [];
    if (!giverId) return this.close();
    this.giverId = giverId;
    redEnvelopeNum.string = i18n`可领取红包：${playerIds!.length}个`;
    const player = [...(baseInfos ?? [])].find(({ playerId }) => playerId === giverId);
    playerName.string = player?.name ?? "";
    playerSpine.node.active = !!player;
    playerSpine.qualityLevel = SummonerUtils.getSummonerModelQuality();
    playerSpine.source = player ? SummonerUtils.getSummonerSkinPath(player.dermaCode ?? 0) : "";
    playerSpine.repeat(ROLE_ACTION.DJ);
  }
}
