import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { SLCHelperAdjustPos } from "@/component/ui/list/SLCHelperAdjustPos";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { PlayerModule } from "../player/PlayerModule";
import { drawBracket, plainLines } from "./comp/bracket";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { GROUP_BRACKET } from "./comp/HighPVPPosComp";
import { EliminationArenaModule } from "./EliminationArenaModule";
import { matchesOf, playersOf, winnersOf } from "./HighPVPChampionView";

const GROUPS = [0, 1, 2, 3, 4, 5, 6, 7];
const STAGES = [Stage.Elimination64, Stage.Elimination32, Stage.Elimination16];
const SLIDE_SECONDS = 0.15;

/** Players on each level of a group's bracket, winner first. */
type Levels = (number | undefined)[][];

/** Pictures of the highlighted lines, by the winner's level in the bracket. */
const LINES = ["wsdh_img_xian4", "wsdh_img_xian4", "wsdh_img_xian5"];

/** A group's bracket. */
@RefClass
export class HighPVPBattleAllItemComp extends bind(ListItemRenderComponent<{ levels: Levels }>, {
  playerPosDrawComp: ListView, schedulelineUse: ListView, schedulelineBase: ListView,
}) {
  override setData(page: { levels: Levels }): void {
    super.setData(page);
    const { slots, lit } = drawBracket(GROUP_BRACKET, page.levels, { top: 8, nodeScale: 0.85, isGroupView: true, lines: LINES });
    this.ui.schedulelineBase.dataProvider = plainLines(GROUP_BRACKET);
    this.ui.schedulelineUse.dataProvider = lit;
    this.ui.playerPosDrawComp.dataProvider = slots;
  }
}

/** The first knockout stages, a page for each group. */
@RefClass
export class HighPVPBattleAllView extends bind(BaseView, {
  pageView: ScrollerListComponent, curGroup: GameLabel, tabBar: TabBarComponent,
}) {
  override skinName = "highPVP/prefab/highPVPBattleAllView";
  private wasMyGroupSelected = false;

  override addEvents(): void {
    const { pageView, tabBar } = this.ui;
    tabBar.onItemSelectCallback = (index) => pageView.scrollToIndex(index, SLIDE_SECONDS);
    this.listen(pageView, ListEvent.ScrollEnd, () => tabBar.setIndex(pageView.getComponent(SLCHelperAdjustPos)!.getIndex(), false));
    this.listen(EliminationArenaModule.Ins, Event.GetScheduleinfo, this.show);
    this.wasMyGroupSelected = false;
    tabBar.data = GROUPS.map((index) => ({ index, text: i18n`组${index + 1}` }));
    tabBar.setIndex(0, false);
    pageView.scrollToIndex(0);
  }

  /** Also called for new data, which leave the chosen group. */
  override updateView(): void {
    this.ui.curGroup.string = EliminationArenaModule.Ins.getPVPStageNameByConst() ?? "";
    EliminationArenaModule.Ins.getPVPScheduleInfo();
  }

  private show(): void {
    if (!EliminationArenaModule.Ins.scheduleInfo()) return;
    const winners = STAGES.map((stage) => winnersOf(stage, (match) => EliminationArenaModule.Ins.checkBattleResult(match)));
    const levels: Levels = [...winners.reverse(), playersOf(matchesOf(Stage.Elimination64))];
    const pages = GROUPS.map((group) => ({
      levels: levels.map((players) => {
        const groupSize = players.length / GROUPS.length;
        return players.slice(group * groupSize, (group + 1) * groupSize);
      }),
    }));
    const { pageView, tabBar } = this.ui;
    pageView.replaceAll(pages);
    const myGroup = pages.findIndex(({ levels }) => levels.at(-1)!.includes(PlayerModule.Ins.playerId));
    if (myGroup < 0 || this.wasMyGroupSelected) return;
    this.wasMyGroupSelected = true;
    tabBar.data = GROUPS.map((index) => ({ index, text: index === myGroup ? i18n`组${index + 1}★` : i18n`组${index + 1}` }));
    this.after(0, () => tabBar.setIndex(myGroup));
  }
}
