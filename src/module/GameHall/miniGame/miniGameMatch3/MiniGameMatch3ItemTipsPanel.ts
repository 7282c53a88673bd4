import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ActivityModule } from "../../../activity/ActivityModule";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { ITEM_TYPE } from "./MiniGameMatch3GameData";

const itemConfig = {
  [ITEM_TYPE.GetOut]: { name: "移出道具", icon: "yxj_icon_fanhui", tip: "移出三个砖块并把他们堆放在下方" },
  [ITEM_TYPE.Shuffle]: { name: "洗牌道具", icon: "yxj_icon_xiluan", tip: "随机打乱所有未点击的砖块" },
  [ITEM_TYPE.Recall]: { name: "撤回道具", icon: "yxj_icon_shuaxin", tip: "撤回上一次点击的砖块并还原位置" },
} as const;

/** Explains a prop and offers one more of it. */
@RefClass
export class MiniGameMatch3ItemTipsPanel extends bind(BasePanel, {
  lb_title: GameLabel, icon: GameSprite, lb_tip: GameLabel, btn_get: CommonButtonComponent,
}) {
  static override readonly demo = ITEM_TYPE.GetOut;
  override skinName = "MiniGameMatch3/prefabs/miniGameMatch3ItemTipsPanel";
  private itemType = ITEM_TYPE.GetOut;

  override addEvents(): void {
    const place = ADV_FUNTION_NAME.match3UseItem;
    this.onPress(this.ui.btn_get, () => {
      if (this.needsAd) SDKMgr.Ins.watchAd(place);
      else this.onGetItem();
    });
    this.listen(SDKMgr.Ins, SDKMgrEvents.AdWatchDone, (_event, [ad]) => {
      if (ad?.ad_position === place) this.onGetItem();
    });
  }

  override updateView(itemType: ITEM_TYPE): void {
    this.itemType = itemType;
    const { lb_title, icon, lb_tip, btn_get } = this.ui;
    const { name, icon: picture, tip } = itemConfig[itemType];
    lb_title.string = i18n(name);
    icon.source = `MiniGameMatch3/new_ui/ui/${picture}`;
    lb_tip.string = i18n(tip);
    btn_get.string = i18n(this.needsAd ? "看广告获取" : "免费获取");
  }

  private get needsAd(): boolean {
    return SDKMgr.Ins.hasAds && !ActivityModule.Ins.haveMonthCard;
  }

  private onGetItem(): void {
    GameHallModule.Ins.miniGameMatch3GameData.grant(this.itemType);
    GameHallModule.Ins.dispatchEvent(Event.OnMatch3ItemsUpdate);
    this.close();
  }
}
