import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { VipUpgradeLO } from "@/config/player";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { type PrivilegeLine, privilegesOf } from "./privileges";
import { isVipGiftClaimed, isVipGiftFree, vipLevel } from "./vipLevels";

@RefClass
export class VipDescIine extends bind(BaseComponent<PrivilegeLine>, { lb_desc: GameRichText }) {
  override setData(line: PrivilegeLine): void {
    super.setData(line);
    this.node.height = line.height;
    this.ui.lb_desc.string = line.desc;
  }
}

/** The privileges and the gift of a VIP level. */
@RefClass
export class VipPage extends bind(BaseComponent<{ level: number }>, {
  lb_title: GameLabel,
  list_desc: ListView,
  gp_reward: ListView,
  lb_price_origin: GameLabel,
  icon_price_origin: GameSprite,
  showNode1: Node,
  node_price: Node,
  lb_lock_tip: GameLabel,
  btn_buy: ColorCostBtnComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_buy, this.claim);
  }

  override setData(data: { level: number }): void {
    super.setData(data);
    this.dataChanged();
  }

  dataChanged(): void {
    const { level } = this.data;
    const { lb_title, list_desc, gp_reward, lb_price_origin, icon_price_origin, showNode1, node_price, lb_lock_tip, btn_buy } = this.ui;
    lb_title.string = i18n`VIP${level}特权`;
    list_desc.dataProvider = privilegesOf(level);
    const config = VipUpgradeLO.get(level);
    if (!config) return;
    const price = config.costs.entites.get(0);
    const num = price?.num ?? 0;
    gp_reward.dataProvider = config.gifts.entites.cloneJsList();
    showNode1.active = num > 0;
    lb_price_origin.string = String(Math.round((num * 100) / (config.discount || 100)));
    icon_price_origin.source = price?.icon ?? "";
    const isLocked = level > vipLevel();
    const isClaimed = isVipGiftClaimed(level);
    node_price.active = !isLocked;
    lb_lock_tip.node.active = isLocked;
    lb_lock_tip.string = isLocked ? i18n`累积获得${config.exp}特权经验即可解锁` : "";
    btn_buy.node.active = !isLocked;
    btn_buy.enabled = !isClaimed;
    btn_buy.cost = !isClaimed && num ? price : null;
    if (isClaimed) {
      btn_buy.color = BTN_COLOR.GRAY;
      btn_buy.string = i18n("已兑换");
    } else {
      btn_buy.color = num ? BTN_COLOR.YELLOW : BTN_COLOR.GREEN;
      btn_buy.string = num ? i18n("兑换") : i18n("免费领取");
    }
  }

  private claim(): void {
    const { level } = this.data;
    const config = VipUpgradeLO.get(level);
    if (isVipGiftClaimed(level) || !config?.costs.checkEnough(true)) return;
    const take = (): void => {
      PlayerInfoProxy.Ins.GetVipLevelGiftRequest({ vipLevel: level });
    };
    if (isVipGiftFree(config)) take();
    else askFirst({ cost: config.costs.triples, costTips: i18n("兑换？"), isDue: () => !isVipGiftClaimed(level) }, take);
  }
}
