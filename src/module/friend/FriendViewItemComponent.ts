import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  EFriendType_Friend_Enum as Relation, type FriendInfo_Friend_S2C, FriendRewardGiveType_Friend_Enum as Gift,
} from "@/proxy/proto/FriendProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { openScreen } from "../common/openScreen";
import { PlayerRow, showPresence } from "../player/PlayerRow";
import { DishBadge } from "./DishBadge";
import { FriendModule } from "./FriendModule";
import { FriendViewType } from "./FriendViewType";

export interface FriendRow {
  vo: FriendInfo_Friend_S2C;
  viewType: FriendViewType;
}

/** Looks of the gift button by what it does. */
const GIFT_BUTTONS = {
  take: { icon: "heart_take", text: "收取" },
  give: { icon: "heart_give", text: "赠送" },
  done: { icon: "heart_done", text: "已赠送" },
} as const;

/** Row of a player in the friends' lists. */
@RefClass
export class FriendViewItemComponent extends bind(PlayerRow, {
  lb_online: GameLabel,
  btn_capture: GameButton,
  badge: DishBadge,
  btn_gift: GameButton,
  img_gift: GameSprite,
  lb_gift: GameLabel,
  btn_apply: CommonButtonComponent,
  btn_agree: CommonButtonComponent,
  btn_refuse: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    const { btn_gift, btn_capture, btn_apply, btn_agree, btn_refuse } = this.ui;
    this.onPress(btn_gift, () => FriendProxy.Ins.OperateFriendGoodsRequest({ friendId: this.playerId }));
    this.onPress(btn_capture, this.showDish);
    this.onPress(btn_apply, this.onBtnApplyTap);
    this.onPress(btn_agree, this.onBtnAgreeTap);
    this.onPress(btn_refuse, () => FriendProxy.Ins.RejectRequestRequest({ friendId: this.playerId }));
  }

  override setData(row: FriendRow): void {
    super.setData(row);
    this.updateBase();
    const { btn_gift, btn_apply, btn_agree, btn_refuse, badge, btn_capture } = this.ui;
    const { viewType } = row;
    const { isStranger } = this;
    const isFriend = !!FriendModule.Ins.getFriend(this.playerId);
    btn_agree.node.active = btn_refuse.node.active = viewType === FriendViewType.Request;
    btn_gift.node.active = isFriend && viewType === FriendViewType.Friend;
    btn_apply.node.active = [FriendViewType.Recommend, FriendViewType.Search].includes(viewType);
    if (isStranger) btn_apply.string = i18n("加好友");
    else btn_apply.string = i18n(isFriend ? "已是好友" : "已申请");
    btn_apply.color = isStranger ? BTN_COLOR.SMALL_YELLOW : BTN_COLOR.SMALL_GREY;
    btn_apply.enabled = isStranger;
    this.updateGift();
    badge.data = viewType === FriendViewType.Friend ? FriendModule.Ins.getCanByPlayerId(this.playerId)?.canInfo : undefined;
    btn_capture.node.active = badge.node.active;
  }

  updateBase(): void {
    const { baseInfo = {} } = this.row.vo;
    const { fightCap = 0, riskLayer = 0 } = baseInfo;
    const stageText = this.row.viewType === FriendViewType.Request ? ` ${i18n("关卡:")}${riskLayer}` : "";
    this.showBaseInfo(baseInfo, powerText(fightCap) + stageText);
    showPresence(this.ui.lb_online, baseInfo);
  }

  /** Opens the dish if the player has unlocked homelands. */
  private showDish(): void {
    const { allow, ext } = UnlockMgr.Ins.checkPass(Feature.FriendHome);
    const stage = UnlockMgr.Ins.stageOf(Feature.FriendHome);
    if (!allow) return PopMgr.Ins.show(Number.isFinite(stage) ? i18n`探险通关${stage}关解锁` : ext.tips);
    openScreen("FriendCanInfoPanel", { canInfo: this.ui.badge.data!, ownerId: this.playerId });
  }

  onBtnApplyTap(): void {
    const friendId = this.playerId;
    if (!friendId) return;
    FriendProxy.Ins.AddFriendRequest({ friendId }, [{ friendId }]);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AddFriends);
  }

  onBtnAgreeTap(): void {
    const friendId = this.playerId;
    if (!friendId) return;
    FriendProxy.Ins.AgreeRequestRequest({ friendId }, [{ friendId }]);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AcceptFriends);
  }

  private get row(): FriendRow {
    return this.data as FriendRow;
  }

  private get playerId(): number {
    return this.row.vo.baseInfo?.playerId ?? 0;
  }

  /** Whether the player is neither a friend nor asked to become one. */
  private get isStranger(): boolean {
    return !FriendModule.Ins.getFriend(this.playerId) && this.row.vo.relation !== Relation.Asked;
  }

  private get giftStatus(): keyof typeof GIFT_BUTTONS {
    if (FriendModule.Ins.canGetGift(this.playerId, Gift.Heart)) return "take";
    return FriendModule.Ins.canGiveGift(this.playerId, Gift.Heart) ? "give" : "done";
  }

  private updateGift(): void {
    const { giftStatus } = this;
    const { icon, text } = GIFT_BUTTONS[giftStatus];
    this.ui.btn_gift.enabled = giftStatus !== "done";
    this.ui.img_gift.source = `friend/new_ui/${icon}`;
    this.ui.lb_gift.string = i18n(text);
  }
}
