import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { FortressOrders } from "../battle/FortressOrders";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { GuildFortressModule } from "../GuildFortressModule";
import { GuildFortressUtil } from "../GuildFortressUtil";

/** Confirms speeding up a march, unless the player has turned that off for today. */
@RefClass
export class GuildFortressSpeedUpView extends bind(BasePanel, {
  timeTxt: GuildFortressCountDownComp, speedUpBtn: ColorCostBtnComponent, cb_tips: Toggle, tips: GameLabel,
}) {
  override skinName = "guildFortress/prefabs/guildFortressSpeedUpView";

  override addEvents(): void {
    const { speedUpBtn, cb_tips } = this.ui;
    this.onPress(speedUpBtn, this.speedUp);
    this.listen(cb_tips.node, "toggle", () =>
      UserCacheMgr.Ins.saveTodayData(FortressOrders.SpeedUpCheckSource, { isSkip: cb_tips.isChecked }),
    );
    this.listen(GuildFortressBattleMgr.Ins, Event.SpeedUpCdEnd, this.draw);
    this.listen(GuildFortressBattleMgr.Ins, Event.MoveInfoUpdate, () => {
      if (GuildFortressBattleMgr.Ins.myMoveInfo) this.draw();
      else this.close();
    });
  }

  override updateView(): void {
    const skip = UserCacheMgr.Ins.getTodayData<{ isSkip?: boolean }>(FortressOrders.SpeedUpCheckSource);
    this.ui.cb_tips.isChecked = !!skip?.isSkip;
    this.ui.tips.string = i18n`加速行军使行军时间减少${GuildFortressModule.Ins.speedUpTimeReduce}%`;
    this.draw();
  }

  private draw(): void {
    const { timeTxt, speedUpBtn } = this.ui;
    const { endDt = 0, speedUpCdEndDt = 0 } = GuildFortressBattleMgr.Ins.myMoveInfo ?? {};
    timeTxt.startCountDown(GuildFortressUtil.getSurplusTime(endDt));
    speedUpBtn.cost = GuildFortressModule.Ins.speedUpCost.slice(0, 1);
    const isCoolingDown = GuildFortressUtil.getSurplusTime(speedUpCdEndDt) > 0;
    speedUpBtn.string = isCoolingDown ? i18n("冷却中...") : i18n("立即加速");
    speedUpBtn.color = isCoolingDown ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
  }

  private speedUp(): void {
    if (!GuildFortressBattleMgr.Ins.checkCanSpeedUp(true)) return;
    if (!EntityDataLoader.Ins.checkEnough(GuildFortressModule.Ins.speedUpCost, true)) return;
    GuildFortressProxy.Ins.MoveSpeedUpRequest();
    this.close();
  }
}
