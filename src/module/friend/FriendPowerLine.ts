import { TimerComponent } from "@/component/ui/TimerComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { FriendEventType, FriendModule } from "./FriendModule";
import { ENERGY_ITEM } from "./Homelands";

/** The energy for homelands, with its countdown and a button to buy more. */
@RefClass
export class FriendPowerLine extends bind(BaseComponent, {
  _img_liftIcon: GameSprite,
  _lb_life: GameLabel,
  _lb_recoverTime: TimerComponent,
  _btn_add: GameButton,
}) {
  override onEnable(): void {
    this.onPress(this.ui._btn_add, () => FriendModule.Ins.openBuyPowerView());
    this.listen(FriendModule.Ins, FriendEventType.POWER_INFO_UPDATE, this.draw);
    this.draw();
  }

  private draw(): void {
    const { _img_liftIcon, _lb_life, _lb_recoverTime } = this.ui;
    const { power, secondsToNextPower, powerInfo } = FriendModule.Ins;
    _img_liftIcon.source = EntityDataLoader.Ins.getDataLoader({ type: Entity.EEntityTypeItem, code: ENERGY_ITEM })?.icon ?? "";
    _lb_life.string = String(powerInfo ? power : 0);
    _lb_recoverTime.node.active = secondsToNextPower > 0;
    if (secondsToNextPower) _lb_recoverTime.setLeftTime(secondsToNextPower, this.draw, this);
  }
}
