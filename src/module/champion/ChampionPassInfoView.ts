import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ChampionLO } from "@/config/arena";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { GetPassStageInfo_Champion_C2S, PassInfo_Champion_S2C as PassInfo } from "@/proxy/proto/ChampionProto";
import { isReplyAbout } from "@/proxy/proxy";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { BattleVo } from "../battle/vos/BattleVo";
import { openScreen } from "../common/openScreen";
import { PlayerRow } from "../player/PlayerRow";
import { medalOf } from "../rank/places";
import { ChampionModule, ChampionModuleEventType } from "./ChampionModule";

interface Place {
  rank: number;
  pass: PassInfo;
}

/** Somebody who has passed the floor. */
@RefClass
export class ChampionPassInfoItemComp extends bind(PlayerRow, {
  rank_img: GameSprite, rank_lb: GameLabel, statistics_btn: GameButton,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.statistics_btn, () => {
      const { battle } = (this.data as Place).pass.record ?? {};
      if (battle) openScreen("BattleStatisticsView", { battleVo: new BattleVo(battle) });
    });
  }

  override setData(place: Place): void {
    super.setData(place);
    const { rank, pass } = place;
    this.ui.rank_img.source = medalOf(rank);
    this.ui.rank_lb.string = medalOf(rank) ? "" : String(rank);
    this.showBaseInfo(pass.baseInfo ?? {}, powerText(pass.fightCap));
  }
}

/** A floor's rewards, and the weakest teams that have passed it. */
@RefClass
export class ChampionPassInfoView extends bind(BasePanel, {
  lb_title: GameLabel,
  rewardList: ListView,
  passList: ScrollerListComponent,
}) {
  static override readonly demo = (): object => ({ floor: ChampionLO.get(1) });
  override skinName = "champion/prefabs/championPassInfoView";
  private floorId = 0;

  override addEvents(): void {
    this.listen(ChampionModule.Ins, ChampionModuleEventType.GetPassStageInfoRResponse, (_event, [passes]) => {
      if (!isReplyAbout<GetPassStageInfo_Champion_C2S>({ id: this.floorId })) return;
      this.ui.passList.dataProvider = passes.map((pass, i): Place => ({ rank: i + 1, pass }));
    });
  }

  override updateView({ floor: { id, name, passReward } }: { floor: ChampionLO }): void {
    this.ui.lb_title.string = name;
    this.ui.rewardList.dataProvider = GeneralConfig.convertRewardList(passReward);
    this.ui.passList.dataProvider = [];
    this.floorId = id;
    ChampionProxy.Ins.GetPassStageInfoRequest({ id });
  }
}
