import { GuildTranscriptLO, GuildTranscriptRankingLO } from "@/config/guild";
import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { bossLife } from "@/rules/guild";
import { ownRows } from "@/rules/rows";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { afterBattle } from "../battle/afterBattle";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { requestOnce } from "../common/once";
import { openScreen, stillHere } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { CommonRankAndRewardPanelViewType } from "../rank/RankEnumType";
import { bossFigure } from "./bossFigure";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBaseView } from "./guildScreens";
import type { GuildTranscriptRankItemVo } from "./GuildTranscriptRankItem";

const CostItemCode = 30000184;

/** The guild's current boss, its damage ranking, and the player's challenges. */
@RefClass
export class GuildTranscriptMainView extends bind(GuildBaseView, {
  boss: HeroDynamicModel,
  name_lb: GameLabel,
  stage_lb: GameLabel,
  power_lb: GameLabel,
  blood_pro: commonProgressBar,
  list: ScrollerListComponent,
  kill_rewards: ListView,
  times_lb: GameLabel,
  challenge_btn: ColorCostBtnComponent,
  reward_btn: GameButton,
  boss_list_btn: GameButton,
  adv: AdvButtonComponent,
}) {
  override skinName = "guild/prefabs/view/guildTranscriptMainView";
  override isOpaque = true;

  override addEvents(): void {
    const { ui, _module } = this;
    this.onPress(ui.challenge_btn, this.challenge);
    this.onPress(ui.reward_btn, this.showRewards);
    this.onPress(ui.boss_list_btn, () => openScreen("GuildTranscriptBossListView"));
    const { GuildTranscriptBossInfoUpdate, GuildTranscriptInfoUpdate, GuildTranscriptBossAdvCallBack } = Event;
    const events = [GuildTranscriptBossInfoUpdate, GuildTranscriptInfoUpdate, GuildTranscriptBossAdvCallBack] as const;
    this.listen(_module, events, afterBattle(this, this.updateView));
    // The price is updated during battles, too: it doesn't tell how they end, and the next tap would pay it.
    this.listen(_module, GuildTranscriptInfoUpdate, this.showPrice);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.showPrice);
    if (_module.isLastBossKilled) _module.fetchGuildTranscriptDate(this.boss!.id);
  }

  /** The current boss, or the last one if all are defeated. */
  private get boss(): GuildTranscriptLO | undefined {
    const { getCurBossCfg, guildTranscriptInfo } = this._module;
    return getCurBossCfg ?? GuildTranscriptLO.get(guildTranscriptInfo?.killedId ?? 0) ?? undefined;
  }

  override updateView(): void {
    const { ui, _module, boss } = this;
    if (!boss) return;
    const { creep, name } = bossFigure(boss);
    ui.boss.code = creep?.code ?? 0;
    ui.name_lb.string = name;
    ui.stage_lb.string = i18n`第${boss.id}关`;
    ui.power_lb.string = i18n`推荐战力：${NumberFormatUtils.formatNumStyle1(boss.fightCapacity)}`;
    ui.blood_pro.init(_module.bossLifeLeft, bossLife(boss, ownRows));
    ui.kill_rewards.dataProvider = boss.killRewards.cloneJsList();
    const { killInfo } = _module.getAllGuildTranscriptBossInfo.getValue(boss.id) ?? {};
    const hunterOf = ({ baseInfo = {}, hurt: num = 0 }, i: number): GuildTranscriptRankItemVo => ({ baseInfo, rank: i + 1, num });
    ui.list.replaceAll(Array.from(killInfo ?? [], hunterOf));
    this.showChallenges();
  }

  /** Price of the next challenge: nothing, a ticket, or diamonds. */
  private get cost(): readonly Triple[] {
    const { freeChallenges, guildTranscriptInfo: { purchasedNum = 0 } = {} } = this._module;
    if (freeChallenges) return [];
    const ticket: Triple = [Entity.EEntityTypeItem, CostItemCode, 1];
    if (EntityDataLoader.Ins.checkEnough([ticket])) return [ticket];
    return ConfigMgr.publicBuyCostConfig(Feature.GuildTranscript, purchasedNum)?.costs.triples ?? [];
  }

  private showChallenges(): void {
    const { times_lb, challenge_btn, adv } = this.ui;
    const { _module } = this;
    const { isLastBossKilled, freeChallenges, guildTranscriptInfo: { watchedAdNum = 0, watchAdTime = 0 } = {} } = _module;
    const limit = ConfigMgr.getConstJson<number>("GuildTranscriptAdvTimes") ?? 0;
    times_lb.string = isLastBossKilled ? i18n("所有首领都已被击败") : i18n`今日免费次数：${freeChallenges}`;
    challenge_btn.node.active = !isLastBossKilled;
    this.showPrice();
    adv.node.active = !isLastBossKilled && SDKMgr.Ins.hasAds;
    const nextDt = watchAdTime + (ConfigMgr.getConstJson<number>("GuildTranscriptAdvCD") ?? 0);
    adv.data = {
      place: ADV_FUNTION_NAME.GuildTranscriptChallenge, remaining: limit - watchedAdNum, limit, nextDt,
      tip: i18n("观看后可获得额外挑战次数"), usedUpText: i18n("今日观看次数已用完"),
    };
  }

  private showPrice(): void {
    const { challenge_btn } = this.ui;
    challenge_btn.cost = this.cost;
    challenge_btn.node.pays = true;
  }

  private challenge(): void {
    const boss = this._module.getCurBossCfg;
    const { cost } = this;
    if (!boss) return;
    const isBought = cost.some(([type]) => type === Entity.EEntityTypeMoney);
    const { purchasedNum = 0 } = this._module.guildTranscriptInfo ?? {};
    const buyLimit = ConfigMgr.getConstJson<number>("GuildTranscriptMaxBuyTimes") ?? Infinity;
    if (isBought && purchasedNum >= buyLimit) return PopMgr.Ins.show(i18n("今日挑战次数已用完"));
    if (!EntityDataLoader.Ins.checkEnough(cost, true)) return;
    requestOnce("guild boss", () => this._module.challenge({ id: boss.id, num: Number(isBought) }));
  }

  /** Shows the reward of a challenge, and those that the damage ranking brings once the boss is defeated. */
  private showRewards(): void {
    const { _module, boss } = this;
    if (!boss) return;
    const isHere = stillHere();
    _module.getGuildTranscriptBossInfoById(boss.id, (info) => {
      if (!isHere()) return;
      const { playerId } = PlayerModule.Ins;
      const curSelfRank = 1 + Array.from(info?.killInfo ?? []).findIndex(({ baseInfo }) => baseInfo?.playerId === playerId);
      const rows = GuildTranscriptRankingLO.rows.filter(({ sectionId }) => sectionId === info?.sectionId);
      const rewardData = rows.map(({ rankUpper, rankLower, rewards }) => ({ rank: rankUpper, rankUpper, rankLower, rewards }));
      openScreen("CommonRankAndRewardPanel", {
        viewConfig: [{
          viewType: CommonRankAndRewardPanelViewType.TOP_REWARD, titleStr: "奖 励", topTipTxt: "每次挑战奖励",
          getCustomInfo: () => ({ curSelfRank, rewardData }),
          getTopRerward: () => GeneralConfig.convertRewardList(boss.challengeRewards.triples),
        }],
      });
    });
  }
}
