import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CommonModule } from "../common/CommonModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { EntityActionType } from "../common/entites/EntityActionType";
import { openScreen } from "../common/openScreen";
import { wearerOf } from "./BagItem";
import { BagModule, BagModuleEventType } from "./BagModule";
import { BAG_ITEM_TYPE, bagSelecters, type IBagSelecter, QUALITIES } from "./bagSelecters";
import { ItemDataLoader } from "./ItemEntity";

const COLORS = { roomy: 0xffffff, full: 0xff6062 };
const qualityIcon = (quality: number): string => ResPathUtils.getTexturePath(`bag/beibao_btn_pinzhi_${quality}`);

/** Widths of the description, in pixels. */
const DESC_WIDTH = { besideButtons: 300, alone: 470 };

/** Everything that the player holds, by kind and quality. */
@RefClass
export class BagView extends bind(BaseView, {
  tabBar: TabBarComponent,
  filterBar: TabBarComponent,
  list: ScrollerListComponent,
  lb_capacity: GameLabel,
  lb_empty: Node,
  gp_detail: Node,
  item: BaseItem,
  lb_name: GameLabel,
  lb_num: GameLabel,
  lb_wearer: GameLabel,
  lb_desc: GameRichText,
  btn_odds: GameButton,
  odds_link: GameButton,
  btn_use: CommonButtonComponent,
  btn_all: CommonButtonComponent,
}) {
  override skinName = "bag/prefabs/view/bagView";
  override isOpaque = true;
  private tab = BAG_ITEM_TYPE.ITEM;
  private quality = TabBarComponent.NONE;
  private chosen: IEntityDataLoader | undefined;

  get targetConfig(): IBagSelecter {
    return bagSelecters().find(({ type }) => type === this.tab)!;
  }

  override addEvents(): void {
    const { list, btn_use, btn_all, btn_odds, odds_link } = this.ui;
    this.listen(BagModule.Ins, BagModuleEventType.Update, () => this.showList());
    for (const [source, event, newUuidOf] of bagSelecters().flatMap(({ listChanges }) => listChanges?.() ?? [])) {
      this.listen(source, event, (_event, args) => this.showList(newUuidOf?.(args, uuidOf(this.chosen))));
    }
    this.onPick(list, (entry: IEntityDataLoader | undefined, index) => this.choose(index, entry));
    const showOdds = (): void =>
      openScreen("BagItemProbabilityView", { dataString: (this.chosen as ItemDataLoader).config?.rewardsShow });
    for (const button of [btn_odds, odds_link]) this.onPress(button, showOdds);
    this.onPress(btn_use, () => {
      if (this.chosen) this.targetConfig.onUseBtnClick?.(this.chosen);
    });
    this.onPress(btn_all, () => this.targetConfig.allAction?.run());
  }

  override updateView({ tab = this.tab }: { tab?: BAG_ITEM_TYPE } = {}): void {
    const { tabBar, filterBar } = this.ui;
    tabBar.onItemSelectCallback = (index) => {
      this.tab = index;
      this.chosen = undefined;
      this.showOtherList();
    };
    tabBar.data = bagSelecters().map(({ type, desc, icon, notice }) => {
      return { index: type, notice, text: i18n(desc), icon: ResPathUtils.getCommonTexturePath(icon) };
    });
    filterBar.canDisselect = true;
    filterBar.onItemSelectCallback = (index) => {
      this.quality = index;
      this.showOtherList();
    };
    const allQualities = { index: TabBarComponent.NONE, icon: ResPathUtils.getTexturePath("common/btn/common_btn_all") };
    filterBar.data = [allQualities, ...QUALITIES.map((quality) => ({ index: quality, icon: qualityIcon(quality) }))];
    tabBar.setIndex(tab);
  }

  /** The bag is an entry of the bottom menu, which goes back to its middle. */
  override quit(): void {
    CommonModule.Ins.switchMainState(Feature.Risk, true);
  }

  private showOtherList(): void {
    this.showList();
    const { list } = this.ui;
    list.scrollToIndex(Math.max(list.dataProvider.indexOf(this.chosen), 0));
  }

  /** The selected entry stays selected, even if it has moved or has another record. */
  private showList(uuid = uuidOf(this.chosen)): void {
    const { list, lb_capacity, lb_empty, btn_all } = this.ui;
    const entries = this.targetConfig.getAllInfo().filter(({ color }) => this.quality === TabBarComponent.NONE || color === this.quality);
    list.replaceAll(entries);
    lb_empty.active = !entries.length;
    const [held, most] = this.targetConfig.capacity?.() ?? [0, 0];
    lb_capacity.string = most ? `${held}/${most}` : "";
    lb_capacity.node.color = held < most ? COLORS.roomy : COLORS.full;
    btn_all.node.active = !!this.targetConfig.allAction && entries.length > 0;
    btn_all.string = i18n(this.targetConfig.allAction?.text ?? "");
    const index = Math.max(entries.findIndex((info) => uuidOf(info) === uuid), 0);
    this.choose(index, entries[index]);
  }

  private choose(index: number, info: IEntityDataLoader | undefined): void {
    this.chosen = info;
    const { list, gp_detail, item, lb_name, lb_num, lb_wearer, lb_desc, btn_odds, odds_link, btn_use } = this.ui;
    gp_detail.active = !!info;
    if (!info) return;
    list.select(index, true, { deselectsOthers: true });
    item.isShowNumLabel = false;
    item.actionType = EntityActionType.Detial;
    item.loader = info;
    UIUtils.showName(lb_name, info);
    lb_num.string = NumberFormatUtils.formatNumStyle1(info.num, info.num < 0 ? "" : "x");
    lb_wearer.string = wearerOf(info)?.name ?? "";
    btn_odds.node.active = odds_link.node.active = info instanceof ItemDataLoader && !!info.config?.rewardsShow;
    lb_desc.string = info.desc;
    const text = this.targetConfig.useText?.(info);
    btn_use.node.active = !!text;
    btn_use.string = i18n(text ?? "");
    btn_use.color = this.targetConfig.useColor?.(info) ?? BTN_COLOR.SMALL_YELLOW;
    lb_desc.maxWidth = btn_use.node.active || btn_odds.node.active ? DESC_WIDTH.besideButtons : DESC_WIDTH.alone;
  }
}

const uuidOf = (info?: IEntityDataLoader & { uuid?: string }): string => info?.uuid ?? "";
