import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { FishLO, FishTypeLO } from "@/config/fishing";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { openScreen } from "../../common/openScreen";
import { FishTankEventType, FishTankModule } from "../../fish_tank/FishTankModule";
import { TaskModule, TaskModuleEventType } from "../../task/TaskModule";
import { kindChoices } from "../choices";
import { FishIconItemComponent } from "../component/FishIconItemComponent";
import type { FishingBoxEntry } from "../component/FishingBoxListItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";
import { askToSell } from "../sale";

const NONE = -1;

/** Lists all fish, with the details of the selected one. */
@RefClass
export class FishingBoxAttrView extends bind(BasePanel, {
  fishItem: Node,
  cur_fishIconItem: FishIconItemComponent,
  btn_sell: CommonButtonComponent,
  btn_selll_all: CommonButtonComponent,
  btn_type: CommonButtonComponent,
  node_list_fish_type: Node,
  list_fish_type: ListView,
  capacity_lb: GameLabel,
  capacity_lb_max: GameLabel,
  list_type: ScrollerListComponent,
}) {
  override skinName = "fishing/prefabs/fishingBoxAttrView";
  /** Fish type that is listed; 0 for all. */
  private kind = 0;
  /** Index of the selected fish. */
  private index = NONE;
  /** Whether the button sells the selected fish. Otherwise it delivers an order or empties a slot. */
  private isSell = true;

  override addEvents(): void {
    const { btn_sell, btn_selll_all, btn_type, list_type } = this.ui;
    this.onPress(btn_sell, this.useFish);
    this.onPress(btn_selll_all, () => openScreen("FishAllSellView"));
    this.onPress(btn_type, this._onBtnTypeClick);
    this.onPick(list_type, (_type, index) => this.choose(index));
    this.listen(FishingModule.Ins, FishingEventType.FishingListUpdate, this.updateList);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this.updateList);
    this.listen(TaskModule.Ins, TaskModuleEventType.FishingDailyTaskInfoUpdate, this.updateCurFish);
  }

  override updateView(): void {
    this.ui.node_list_fish_type.active = false;
    this.index = 0;
    this.updateList();
  }

  private get entries(): FishingBoxEntry[] {
    return this.ui.list_type.dataProvider as FishingBoxEntry[];
  }

  /** Sorts the list, best first. The selected fish stays selected. */
  private updateList(): void {
    const { fishList, boxFish, boxSize } = FishingModule.Ins;
    const { list_type, btn_type, capacity_lb, capacity_lb_max } = this.ui;
    const selectedUuid = this.entries[this.index]?.fish.uuid;
    const rank = ({ code = 0, size = 0 }: Fish): number => (FishLO.get(code)?.color ?? 0) * 1e8 + code * 1e4 + size;
    const listedFish = fishList.getArray().filter(({ code = 0 }) => !this.kind || FishLO.get(code)?.type === this.kind);
    const entries = listedFish.sort((a, b) => rank(b) - rank(a)).map((fish): FishingBoxEntry => ({ fish }));
    list_type.replaceAll(entries);
    const selectedIndex = entries.findIndex(({ fish }) => fish.uuid === selectedUuid);
    this.choose(Math.min(selectedIndex < 0 ? Math.max(this.index, 0) : selectedIndex, entries.length - 1));
    btn_type.string = FishTypeLO.get(this.kind)?.name ?? i18n("全部种类");
    capacity_lb.string = String(boxFish.length);
    capacity_lb_max.string = `/${boxSize}`;
  }

  private choose(index: number): void {
    this.index = index;
    this.ui.list_type.select(index, index !== NONE, { deselectsOthers: true });
    this.updateCurFish();
  }

  updateCurFish(): void {
    const { fishItem, cur_fishIconItem, btn_sell } = this.ui;
    const fish = this.entries[this.index]?.fish;
    fishItem.active = !!fish;
    this.isSell = true;
    if (!fish) return;
    cur_fishIconItem.fish = fish;
    const isWorn = FishTankModule.Ins.isInFishTank(fish.uuid ?? "");
    const isWanted = !isWorn && FishingModule.Ins.checkIsCanOrderCommitByFish(fish);
    this.isSell = !isWorn && !isWanted;
    btn_sell.node.active = !this.isSell || !!FishLO.get(fish.code ?? 0)?.basePrice?.length;
    btn_sell.color = isWorn ? BTN_COLOR.SMALL_GREEN : BTN_COLOR.SMALL_YELLOW;
    if (isWorn) btn_sell.string = i18n("卸下");
    else btn_sell.string = isWanted ? i18n("提交订单") : i18n("出售");
  }

  private useFish(): void {
    const fish = this.entries[this.index]?.fish;
    if (!fish) return;
    if (this.isSell) return this._onSellClick(fish);
    const { uuid = "" } = fish;
    const order = FishingModule.Ins.orderFor(fish);
    if (order) FishingProxy.Ins.FishingDailyTaskCommitRequest({ code: order.config.code, uuid });
    else FishTankProxy.Ins.TakeOutFishTankRequest({ heroUuid: FishTankModule.Ins.heroOf(uuid)?.uuid, uuid });
  }

  private _onSellClick(fish: Fish): void {
    askToSell(fish, "FishingBoxAttrView");
  }

  private _onBtnTypeClick(): void {
    const { node_list_fish_type, list_fish_type } = this.ui;
    node_list_fish_type.active = !node_list_fish_type.active;
    list_fish_type.dataProvider = kindChoices(this.kind, (kind) => {
      this.kind = kind;
      node_list_fish_type.active = false;
      this.index = NONE;
      this.ui.list_type.scrollerView.scrollToTop();
      this.updateList();
    });
  }
}
