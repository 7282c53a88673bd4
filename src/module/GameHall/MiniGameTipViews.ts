import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { ActivityModule } from "../activity/ActivityModule";
import { GameHallModule } from "./GameHallModule";
import { hallGame } from "./hallGames";

/** Offers a hint for watching an ad or sharing. */
abstract class MiniGameTipView extends bind(BasePanel, {
  label_tips: GameLabel, btn_get_ad: CommonButtonComponent, btn_get_share: CommonButtonComponent, btn_cancel: CommonButtonComponent,
  lb_ads: GameLabel,
}) {
  override skinName = "miniGameSaveGoat/prefabs/getTipsView";
  protected abstract readonly type: Game;

  override addEvents(): void {
    const { btn_get_ad, btn_get_share, btn_cancel, lb_ads } = this.ui;
    const { place } = hallGame(this.type).hint;
    this.onPress(btn_cancel, this.close);
    this.onPress(btn_get_share, this.share);
    this.onPress(btn_get_ad, () => {
      if (!SDKMgr.Ins.hasAds || ActivityModule.Ins.haveMonthCard) this.grant();
      else SDKMgr.Ins.watchAd(place);
    });
    // The month card is on the same page.
    this.onPress(lb_ads, () => ActivityModule.Ins.openViewByCode(Act.WholeLifeCard));
    this.listen(SDKMgr.Ins, SDKMgrEvents.AdWatchDone, (_event, [ad]) => {
      if (ad?.ad_position === place) this.grant();
    });
  }

  override updateView(): void {
    const { btn_get_share, lb_ads } = this.ui;
    lb_ads.node.active = ActivityModule.Ins.isOpen(Act.MonthCard);
    btn_get_share.node.active = this.canShare;
  }

  protected get canShare(): boolean {
    return true;
  }

  private share(): void {
    if (!this.canShare) return PopMgr.Ins.show(i18n("次数不足"));
    GameHallModule.Ins.addTodayShareTime(this.type);
    this.grant();
  }

  private grant(): void {
    this.close();
    GameHallModule.Ins.dispatchEvent(hallGame(this.type).hint.event);
  }
}

@RefClass
export class MiniGameLineTipView extends MiniGameTipView {
  protected override readonly type = Game.MineGameLine;
}

@RefClass
export class MiniGameWaterPipeTipView extends MiniGameTipView {
  protected override readonly type = Game.MiniGamePipe;
}

@RefClass
export class MiniGameSaveGoatGetTipsView extends MiniGameTipView {
  protected override readonly type = Game.ProtectSheep;

  /** Once a day. */
  protected override get canShare(): boolean {
    return GameHallModule.Ins.getTodayShareTime(this.type) < GameHallModule.Ins.getMaxShareTime();
  }
}
