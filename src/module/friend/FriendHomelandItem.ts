import { UIMgr } from "@/core/manager/UIMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { PetCanInfo_Friend_S2C as HomeDish } from "@/proxy/proto/FriendProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { findPlayer } from "../player/findPlayer";
import { PlayerRow } from "../player/PlayerRow";
import { type RankRowData, RnakSubViewItem } from "../rank/RnakSubViewItem";
import { DishBadge } from "./DishBadge";
import { FriendEventType, FriendModule } from "./FriendModule";
import { FriendHomelandListViewType as ListType, FriendHomelandMainViewOpenWay as Way } from "./FriendViewType";
import { hasHomeland } from "./neighbours";

const CACHE_SECONDS = 10;

/** Opens a player's homeland from one of the lists. */
function visit(owner: BaseInfo_GameDef_S2C | undefined, selectListType: ListType): void {
  if (!owner) return;
  if (!hasHomeland(owner)) return PopMgr.Ins.show(i18n("对方尚未解锁家园，无法进入"));
  UIMgr.Ins.close("FriendHomelandListView");
  openScreen("FriendHomelandMainView", { playerId: owner.playerId!, openWay: Way.L2R, selectListType });
}

/** Row of a neighbour with the dish in their homeland. */
@RefClass
export class FriendHomelandItem extends bind(PlayerRow, { badge: DishBadge, go_home_btn: GameButton }) {
  private owner: BaseInfo_GameDef_S2C | undefined;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.go_home_btn, () => visit(this.owner, ListType.Homeland));
  }

  override setData(data: { canAndFrindInfo: HomeDish }): void {
    super.setData(data);
    const { playerId = 0, canInfo: dish } = this.home;
    this.ui.badge.data = dish;
    const friend = FriendModule.Ins.getFriend(playerId)?.baseInfo;
    this.show(friend);
    findPlayer(this, friend ? undefined : playerId, ({ baseInfo }) => this.show(baseInfo), { maxAgeSeconds: 180 });
  }

  private get home(): HomeDish {
    return (this.data as { canAndFrindInfo: HomeDish }).canAndFrindInfo;
  }

  private show(owner: BaseInfo_GameDef_S2C | undefined): void {
    this.owner = owner;
    this.showBaseInfo(owner ?? {}, owner && powerText(owner.fightCap));
  }
}

export interface HomelandRankRow extends RankRowData {
  canAndFrindInfo?: HomeDish;
}

/** Row of the leaderboard with the player's dish. */
@RefClass
export class FriendHomelandRankItem extends bind(RnakSubViewItem, { badge: DishBadge, go_home_btn: GameButton }) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.go_home_btn, () => visit(this.owner, ListType.Rank));
    this.listen(FriendModule.Ins, FriendEventType.GetPlayerCanInfo, (_event, [_request, { petCanInfo }]) => {
      if (petCanInfo?.playerId && petCanInfo.playerId === this.owner?.playerId) this.showDish(petCanInfo);
    });
  }

  override setData(row: HomelandRankRow): void {
    super.setData(row);
    const { owner } = this;
    // The dish has the score's usual place, so the score is below the name.
    UIUtils.showText(this.ui.lb_line, powerText(row.rankData.key));
    this.ui.badge.data = undefined;
    if (!owner?.playerId || !hasHomeland(owner)) return;
    if (row.canAndFrindInfo?.canInfo) return this.showDish(row.canAndFrindInfo);
    FriendModule.Ins.getOtherCanInfo(owner.playerId, CACHE_SECONDS, (home) => {
      if (home?.playerId === this.owner?.playerId) this.showDish(home);
    });
  }

  private get owner(): BaseInfo_GameDef_S2C | undefined {
    return (this.data as HomelandRankRow).rankData.playerBaseInfo;
  }

  private showDish({ canInfo: dish }: HomeDish = {}): void {
    const { badge } = this.ui;
    badge.data = dish;
    // Without a dish, the badge says so.
    badge.node.active ||= !dish?.level;
  }
}
