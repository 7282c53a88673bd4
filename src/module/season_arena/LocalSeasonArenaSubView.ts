import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ArenaRewardsLO } from "@/config/arena";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SChalInfo_SeasonArena_S2C as Rival } from "@/proxy/proto/SeasonArenaProto";
import { afterBattle } from "../battle/afterBattle";
import { BattleFormationComponent } from "../battleFormation/BattleFormationComponent";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { HeroModule } from "../hero/HeroModule";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { ArenaEventType, type PointsArena } from "./PointsArena";
import { SeasonArenaBattleRecordView } from "./SeasonArenaBattleRecordView";
import type { ChallengeRow } from "./SeasonArenaChallengeItem";
import { SeasonArenaModule } from "./SeasonArenaModule";
import { TeamFigures } from "./TeamFigures";

/** The arena of the player's server: points, and rivals to challenge. */
@RefClass
export class LocalSeasonArenaSubView extends bind(BaseView, {
  lb_zone: GameLabel,
  _myRank: GameLabel,
  _myFight: GameLabel,
  _myScore: GameLabel,
  _resourceBar: ResourceBarComponent,
  stage: GameSprite,
  own: TeamFigures,
  other: TeamFigures,
  aboutRival: Node,
  lb_rival: GameLabel,
  lb_rivalScore: GameLabel,
  rivals: ListView,
  _recordBtn: GameButton,
  _rankBtn: GameButton,
  _rewardBtn: GameButton,
  _helpBtn: HelpButtonComponent,
  _refreshBtn: CommonButtonComponent,
  btn_buy: GameButton,
  formation: BattleFormationComponent,
}) {
  override skinName = "season_arena/prefabs/localSeasonArenaSubView";
  protected rankKey = "SeasonArenaRank";
  protected rewardKey = "SeasonArenaReward";

  protected get arena(): PointsArena {
    return SeasonArenaModule.Ins;
  }

  override addEvents(): void {
    const { ui, arena } = this;
    this.listen(arena, ArenaEventType.serverInfoUpdate, afterBattle(this, this._updateMyInfo));
    this.listen(arena, ArenaEventType.chalListUpdate, afterBattle(this, this._updateChallengeList));
    this.onPress(ui._recordBtn, () => this.openRecords());
    this.onPress(ui._rankBtn, () => openScreen("CommonRankAndRewardPanel", { configName: this.rankKey }));
    this.onPress(ui._rewardBtn, () => openScreen("CommonRankAndRewardPanel", { configName: this.rewardKey }));
    this.onPress(ui._refreshBtn, () => arena.refresh());
    this.onPress(ui.btn_buy, () => arena.buyMore());
  }

  override updateView(): void {
    this.ui.formation.moduleId = this.arena.moduleId;
    this._updateMyInfo();
    this._updateChallengeList();
    this.arena.requestInfo();
    if (!this.arena.chalList.length) this.arena.refresh();
  }

  protected openRecords(): void {
    openScreen(SeasonArenaBattleRecordView);
  }

  protected get title(): string {
    return PlayerModule.Ins.playerInfo?.name ?? "";
  }

  /** Number of challenges or tickets left. */
  protected get challengesLeft(): number {
    return SeasonArenaModule.Ins.tickets;
  }

  protected _updateMyInfo(): void {
    const { _myRank, _myFight, _myScore, _resourceBar } = this.ui;
    const { rank = 0, grade = 0 } = this.arena.info ?? {};
    _myRank.string = i18n`我的排名：${rank}`;
    _myFight.string = powerText(PlayerModule.Ins.playerInfo?.fightCap);
    _myScore.string = String(grade);
    this.ui.lb_zone.string = this.title;
    const { ticketCode } = this.arena;
    // Shows the challenges left. Costs of 0 keep their number from turning red.
    _resourceBar.data = {
      data: [[Entity.EEntityTypeItem, ticketCode, false, this.challengesLeft]], costs: [[Entity.EEntityTypeItem, ticketCode, 0]],
    };
  }

  protected _updateChallengeList(): void {
    const onChallenge = (rival: Rival): void => this.preview(rival);
    this.ui.rivals.dataProvider = this.arena.chalList.map((rival): ChallengeRow => ({ rival, server: this.serverOf(rival), onChallenge }));
    this.showOpponent();
  }

  /** Shows the team of the rival next above the player, or else next below. */
  private showOpponent(): void {
    const { own, other, aboutRival, lb_rival, lb_rivalScore } = this.ui;
    const { chalList, points, moduleId } = this.arena;
    const rival = chalList.findLast(({ grade = 0 }) => grade >= points) ?? chalList[0];
    own.data = [...HeroModule.Ins.heroList].filter(({ pos }) => pos);
    other.data = [];
    aboutRival.active = !!rival;
    lb_rival.string = rival?.baseInfo?.name ?? "";
    lb_rivalScore.string = String(rival?.grade ?? 0);
    findPlayer(this, rival?.baseInfo?.playerId, ({ heroList }) => {
      other.data = [...(heroList ?? [])];
    }, { moduleId });
  }

  protected serverOf(_rival: Rival): string {
    return "";
  }

  /** Shows the rival's team before the challenge costs anything. */
  private preview({ baseInfo }: Rival): void {
    const { playerId = 0, name = "" } = baseInfo ?? {};
    const { moduleId } = this.arena;
    openScreen("CommonStageInfoView", {
      playerId, title: name, moduleId, isShowFormationBtn: true,
      rewardList: GeneralConfig.convertRewardList(ArenaRewardsLO.get(moduleId)?.successRewards),
      challengeCB: () => {
        this.arena.challenge(playerId);
        return true;
      },
    });
  }
}
