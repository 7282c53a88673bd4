import { FriendCansLO } from "@/config/friend";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { textStyles } from "@/extension/game/textStyles";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CanInfo_Friend_S2C as Dish } from "@/proxy/proto/FriendProto";
import { DishState, dishState } from "@/rules/friend";
import { PlayerModule } from "../player/PlayerModule";
import { dishPicture } from "./DishSlot";
import { CanBgMap } from "./FriendCanType";

/** The dish in a player's homeland, as a badge in lists. Hidden unless the dish is free or occupied. */
@RefClass
export class DishBadge extends bind(BaseComponent<Dish | undefined>, {
  tip_bg_01: GameSprite,
  can_icon: GameSprite,
  can_name_lb: GameLabel,
  status_tip_lb: GameLabel,
}) {
  override setData(dish: Dish | undefined): void {
    super.setData(dish);
    const state = dishState(dish, TimerManager.Ins.getServerTime());
    const { tip_bg_01, can_icon, can_name_lb, status_tip_lb } = this.ui;
    const row = FriendCansLO.get(dish?.level ?? 0);
    const isMine = dish?.playerId === PlayerModule.Ins.playerId;
    this.node.active = state === DishState.Free || state === DishState.Occupied;
    tip_bg_01.source = CanBgMap[row?.color ?? 0]!;
    can_icon.source = dishPicture(dish?.level);
    can_name_lb.string = i18n(row?.name ?? "暂无料理");
    status_tip_lb.node.color = textStyles[isMine ? "good" : "bad"].color;
    status_tip_lb.string = state === DishState.Occupied ? i18n("已占领") : "";
  }
}
