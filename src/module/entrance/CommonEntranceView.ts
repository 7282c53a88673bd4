import { ListView } from "@/component/ui/list/ListView";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BaseView } from "@/core/view/BaseView";
import { ScrollView } from "@/engine/components/ScrollView";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpModule } from "../hangup/HangUpModule";
import { HangUpModuleEventType } from "../hangup/HangUpModuleEventType";
import { isUnlocked } from "../main/MainBtnConfig";
import { RankEventType, RankModule } from "../rank/RankModule";
import { CommonEntranceComponent } from "./CommonEntranceComponent";
import type { EntranceConfig } from "./EntranceConfigInterface";
import { EntranceToConfig } from "./EntranceToConfig";

/** Last scroll position, restored when the player returns from a mode. */
const lastOffset = new State(() => 0);

/** Space beyond a card scrolled into view, in pixels. */
const EDGE = 28;
const SCROLL_SECONDS = 0.3;

/** Lists the game modes. */
@RefClass
export class CommonEntranceView extends bind(BaseView, {
  title_lb: GameLabel, scrollview: ScrollView, gp_content: ListView, gp_later: ListView,
}) {
  override skinName = "entrance/prefabs/commonEntranceView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  /** Stage of the idle battle when the modes were listed. */
  private stage = 0;
  private hasScrolledToCard = false;

  override addEvents(): void {
    this.listen(RankModule.Ins, RankEventType.GetRankList, this._onGetRankListHandler);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.onStage);
  }

  override updateView(): void {
    this.hasScrolledToCard = false;
    this.listModes();
    this.ui.scrollview.offsetY = lastOffset.value;
  }

  override onClose(): void {
    lastOffset.value = this.ui.scrollview.offsetY;
    super.onClose();
  }

  /** Returns a mode's card. The first call after opening also scrolls to it. */
  scrollToCard(moduleId: number): Node | undefined {
    const { scrollview } = this.ui;
    const card = this.root.getComponentsInChildren(CommonEntranceComponent).find(({ data }) => data?.moduleId === moduleId)?.node;
    if (!card || this.hasScrolledToCard) return card;
    this.hasScrolledToCard = true;
    const cardRect = card.worldRect;
    const viewRect = scrollview.node.worldRect;
    const hiddenBelow = viewRect.y - cardRect.y;
    const hiddenAbove = cardRect.y + cardRect.height - viewRect.y - viewRect.height;
    let distance = 0;
    if (hiddenBelow > 0) distance = hiddenBelow + EDGE;
    else if (hiddenAbove > 0) distance = -hiddenAbove - EDGE;
    if (distance) scrollview.scrollToOffset({ y: scrollview.offsetY + distance }, SCROLL_SECONDS);
    return card;
  }

  private listModes(): void {
    this.stage = HangUpModule.Ins.sectionId;
    const { titleStr, config } = EntranceToConfig.Pve;
    const stageOf = ({ moduleId }: EntranceConfig): number => (isUnlocked(moduleId) ? 0 : UnlockMgr.Ins.stageOf(moduleId));
    const modes = Object.values(config()).filter((mode) => !mode.isBlock());
    modes.sort((a, b) => (stageOf(a) === stageOf(b) ? a.priority - b.priority : stageOf(a) - stageOf(b)));
    // The open modes and the next one to open fill complete rows of two.
    const nextIndex = modes.findIndex((mode) => stageOf(mode));
    const count = nextIndex < 0 ? modes.length : 2 * Math.ceil((nextIndex + 1) / 2);
    this.ui.title_lb.string = i18n(titleStr);
    this.ui.gp_content.dataProvider = modes.slice(0, count);
    this.ui.gp_later.dataProvider = modes.slice(count);
  }

  /** Stages won in the background may unlock modes. */
  private onStage(): void {
    if (HangUpModule.Ins.sectionId !== this.stage) this.listModes();
  }

  /** The cards show the player's ranks. */
  private _onGetRankListHandler(_event: number, [_rankType, reply]: EventArgs): void {
    if (!reply.err) this.ui.gp_content.updateRender();
  }
}
