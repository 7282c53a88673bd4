import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { HangUpCompetitionEncounterLO, HangUpCompetitionLO } from "@/config/hangup";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpCompetitionAdRewardType_HangUpCompetition_Enum as Reward } from "@/proxy/proto/HangUpCompetitionProto";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

const ICONS: Readonly<Record<Reward, number>> = { [Reward.Attr]: 1, [Reward.Reward]: 3, [Reward.Profit]: 2 };
/** Duration in seconds of a boost without a table row. */
const DEFAULT_DURATION = 1800;

function descriptionOf(reward: Reward): string {
  const minutes = i18n`${(HangUpCompetitionEncounterLO.get(reward)?.duration ?? DEFAULT_DURATION) / 60}分钟`;
  if (reward === Reward.Attr) return i18n`可获得队伍全属性15%的提升，持续${minutes}`;
  if (reward === Reward.Profit) return i18n`可获得15%打call棒收益的提升，持续${minutes}`;
  const times = ConfigMgr.getConstJson<number>("HangUpCompetitionAdsEarningsMultiple") ?? 1;
  const coins = HangUpCompetitionLO.get(TournamentModule.Ins.sectionId)?.passRewards.triples[0]?.[2];
  if (!coins) return i18n`立即获得当前关卡掉落打call棒的${times}倍收益`;
  return i18n`立即获得${"<img src='shuzhi/common_icon_ygb' align=center width=50 height=50/>"}x${coins * times}`;
}

/** Offers a reward for an ad. It stays the same until the ad is watched or declined. */
@RefClass
export class TournamentAdvView extends bind(BasePanel, {
  offer: Node,
  lbWithImage: GameRichText,
  icon_use: GameSprite,
  adv: AdvButtonComponent,
  btn_cancle: GameButton,
}) {
  override skinName = "Tournament/prefabs/views/tournameAdvView";

  override addEvents(): void {
    this.onPress(this.ui.btn_cancle, this.decline);
    this.listen(TournamentModule.Ins, TournamentModuleEventType.updateAdvBtn, () => {
      if (!TournamentModule.Ins.getAdvBtnCanShow()) this.close();
    });
  }

  override updateView(): void {
    const { offer, lbWithImage, icon_use, adv } = this.ui;
    const race = TournamentModule.Ins;
    const reward = race.adReward;
    const limit = ConfigMgr.getConstJson<number>("HangUpCompetitionAdsTimes") ?? 0;
    const { watchAdDt = 0, watchAdTimes = 0 } = race.advInfo ?? {};
    const nextDt = watchAdDt ? watchAdDt + (ConfigMgr.getConstJson<number>("HangUpCompetitionAdsCD") ?? 0) : 0;
    offer.active = !!reward;
    if (reward) {
      lbWithImage.string = `<outline width=3 color=#000000>${descriptionOf(reward)}</outline>`;
      icon_use.source = `Tournament/new_ui/auto/common_skill_gw_0${ICONS[reward]}`;
    }
    const remaining = reward ? limit - watchAdTimes : 0;
    const label = i18n`次数${remaining}/${limit}`;
    adv.data = { place: ADV_FUNTION_NAME.TourName, remaining, limit, nextDt, label, tip: "" };
  }

  private decline(): void {
    UserCacheMgr.Ins.removaData(TournamentModule.advOfferKey);
    TournamentModule.Ins.saveAdvTimer();
    this.close();
  }
}
