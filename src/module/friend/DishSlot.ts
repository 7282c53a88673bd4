import { TimerComponent } from "@/component/ui/TimerComponent";
import { FriendCansLO } from "@/config/friend";
import { TimerManager } from "@/core/manager/TimerManager";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CanInfo_Friend_S2C as Dish } from "@/proxy/proto/FriendProto";

export function dishPicture(level = 0, isMaking = false): string {
  const icon = FriendCansLO.get(level)?.icon;
  if (!icon) return "";
  return ResPathUtils.getShuzhiPath(isMaking ? `${icon}_01` : icon);
}

/** Returns the name of the animation over a finished dish. */
export const sparkle = (): string => (ZoneUtils.Ins.area === ZoneType.JA ? "ui_shousi_xingxing" : "ui_jiayuan_xq");

/** Slot for a dish that the player holds, in whichever homeland. */
@RefClass
export class DishSlot extends bind(BaseComponent<Dish | undefined>, {
  dish: GameSprite,
  eff: GameSpine,
  add: Node,
  plate: Node,
  lb_time: TimerComponent,
}) {
  override setData(dish: Dish | undefined): void {
    super.setData(dish);
    const { dish: picture, eff, add, plate, lb_time } = this.ui;
    const remainingSeconds = (dish?.openDt ?? 0) - TimerManager.Ins.getServerTime();
    picture.source = dishPicture(dish?.level);
    picture.node.active = eff.node.active = plate.active = !!dish;
    if (dish) eff.repeat(sparkle());
    add.active = !dish;
    UIUtils.wag(picture.node, !!dish && remainingSeconds <= 0);
    UIUtils.wag(add, !dish);
    lb_time.decorate = (time) => (this.data && this.data.openDt! > TimerManager.Ins.getServerTime() ? time : i18n("可领取"));
    const onEnd = remainingSeconds > 0 ? () => this.setData(this.data) : undefined;
    if (dish) lb_time.setLeftTime(Math.max(remainingSeconds, 0), onEnd);
  }
}
