import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { ActivityDataComponent, type ActivityDataItem } from "../activity/ActivityDataComponent";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { CommonModule } from "../common/CommonModule";
import { CommunityWelfareModule } from "./CommunityWelfareModule";

/** A task of the live stream. */
@RefClass
export class CommunityWelfareGameTaskItem extends ActivityDataComponent {}

/** A page with a text and a link to a website. */
abstract class LivePage extends bind(BaseView, { lb_text: GameLabel, btn_go: CommonButtonComponent }) {
  override skinName = "communityWelfare/prefabs/live_page";
  protected abstract readonly text: string;
  protected abstract readonly caption: string;
  protected abstract go(): void;

  override addEvents(): void {
    this.onPress(this.ui.btn_go, () => this.go());
  }

  override updateView(): void {
    this.ui.lb_text.string = i18n(this.text);
    this.ui.btn_go.string = i18n(this.caption);
  }
}

/** Describes the stream. */
@RefClass
export class LiveSteamGameInfo extends LivePage {
  protected readonly text = "主播和狗将们每天都在直播间，攻略、礼物和笑声都有";
  protected readonly caption = "去直播间";
  protected go(): void {
    CommunityWelfareModule.Ins.startGameLive();
  }
}

/** Leads to the forum, where streams are announced. */
@RefClass
export class LiveSteamGameOffice extends LivePage {
  protected readonly text = "下一场直播什么时候开始？论坛里最早知道";
  protected readonly caption = "前往论坛";
  protected go(): void {
    CommonModule.Ins.goToCommunityWeb();
  }
}

/** Rewards for watching. */
@RefClass
export class LiveSteamGameTask extends bind(BaseView, { list: ScrollerListComponent, btn_go: CommonButtonComponent }) {
  override skinName = "communityWelfare/prefabs/live_tasks";
  private readonly _code = Act.GameCommunityTask;
  private claim: SentRequest | undefined;

  override addEvents(): void {
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => this._onDataChange(code));
    this.onPress(this.ui.btn_go, this._onBtnGoTap);
  }

  private _onDataChange(code: number | undefined): void {
    if (code === this._code) this.updateView();
  }

  private _onBtnGoTap(): void {
    CommunityWelfareModule.Ins.startGameLive();
  }

  override updateView(): void {
    const rows = CommunityWelfareModule.Ins.tasks.map((row): ActivityDataItem => ({
      ...row, title: "观看一次直播", btnFunc: isClaimable(row) ? () => this.take(row.id) : undefined,
    }));
    this.ui.list.replaceAll(rows);
  }

  private take(code: number): void {
    if (this.claim) return;
    this.claim = ActivityModule.Ins.getCommonReward({ code: this._code, jsonArgs: JSON.stringify({ code }) });
    this.claim.whenEnded(() => {
      this.claim = undefined;
    });
  }
}

const PAGES = [
  { text: "直播介绍", view: LiveSteamGameInfo },
  { text: "官方预告", view: LiveSteamGameOffice },
  { text: "直播任务", view: LiveSteamGameTask },
];

@RefClass
export class GameLiveSteamEntrance extends bind(BasePanel, { _tabBar: TabBarComponent, _viewStack: ViewStackComponent }) {
  override skinName = "communityWelfare/prefabs/GameLiveSteamEntrance";

  override initRunData(): void {
    tabPages(this.ui._tabBar, this.ui._viewStack, PAGES);
  }
}
