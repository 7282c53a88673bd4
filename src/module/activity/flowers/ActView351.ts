import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { CommonRankItem_GameDef_S2C as Place } from "@/proxy/proto/GameDefProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { valentine } from "@/rules/activity/valentine";
import { openScreen } from "../../common/openScreen";
import { RankModule } from "../../rank/RankModule";
import { SummonerUtils } from "../../summoner/SummonerUtils";
import { Actview88UseView } from "../Actview88UseView";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";

const MAX_FLOWERS = 99999;

interface Sender extends Place {
  btnFunc(): void;
}

/** A player in the ranking of senders, with a button to send flowers. */
@RefClass
export class ActView351Comp extends bind(BaseComponent<Sender>, {
  rank: GameLabel, roleSpine: RoleSpine, nameLb: GameLabel, lb_power: GameLabel, num_lb: GameLabel, button: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.button, () => this.data.btnFunc());
  }

  override setData(sender: Sender): void {
    super.setData(sender);
    const { rank, roleSpine, nameLb, lb_power, num_lb } = this.ui;
    const { playerBaseInfo: player } = sender;
    rank.string = String(sender.rank);
    roleSpine.source = SummonerUtils.getSummonerSkinPath(player?.dermaCode ?? 0);
    roleSpine.playAction(ROLE_ACTION.DJ);
    nameLb.string = player?.name ?? "";
    lb_power.string = powerText(player?.fightCap);
    num_lb.string = NumberFormatUtils.formatNumStyle1(sender.key);
  }
}

/** Players send flowers to each other; those who send the most are ranked. */
@RefClass
export class ActView351 extends bind(ActivityBaseView<typeof valentine>, { list: ScrollerListComponent, lb_sent: GameLabel }) {
  override skinName = "activity/prefabs/views/ActView351";

  override draw(): void {
    this.ui.lb_sent.string = i18n`已送出${this.data.sent}束`;
    if (!this.hasNewData) return;
    RankModule.Ins.getRankList(RankType.RankingTypeValentineSendFlowers, undefined, 0, ({ ranks }) => {
      this.ui.list.replaceAll([...(ranks ?? [])].map((place) => ({ ...place, btnFunc: () => this.send() })));
    });
  }

  private send(): void {
    // Another order wouldn't be sent yet.
    if (this.isBusy) return;
    const row = this.rows[0]!;
    const { rewards = [], costs = [] } = row;
    openScreen(Actview88UseView, {
      activityCode: this.code, key: 0, max: MAX_FLOWERS, rewards, ext: costs, btn_buyText: i18n("送 花"), tittleText: i18n("送一束花"),
      showResourseBar: true, showAdd10: true, buyFun_Actview88UseView: (num) => this.buy(row, num),
    });
  }
}

activity(valentine)([Act.ValentineSendFlowers], {
  view: ActView351, bar: ({ config: { costs } }) => costs, ranks: { prizes: "ActView351Reward" },
});
