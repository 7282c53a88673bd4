import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { FishLO, FishTypeLO } from "@/config/fishing";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { openScreen } from "../common/openScreen";
import { FishIconItemComponent } from "../fishing/component/FishIconItemComponent";
import { FishingModule } from "../fishing/FishingModule";
import { HeroModule } from "../hero/HeroModule";
import { FishTankEventType, FishTankModule } from "./FishTankModule";
import type { FishTankChangeFishViewVo } from "./vos/FishTankMainViewVo";

export interface FishTankCandidate extends FishTankChangeFishViewVo {
  fish: Fish;
  /** Whether the fish is in the slot already. */
  isInside?: boolean;
}

/** Row of a fish that fits the slot. */
@RefClass
export class FishTankChooseFishItem extends bind(BaseComponent<FishTankCandidate>, {
  card: FishIconItemComponent,
  choose_btn: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.choose_btn, this.choose);
    this.onPress(this, () => {
      openScreen("FishingSimpleDetailView", { fishCode: this.data.fish.code!, posInfo: this.node.worldRect });
    });
  }

  override setData(candidate: FishTankCandidate): void {
    super.setData(candidate);
    this.ui.card.fish = candidate.fish;
    this.ui.choose_btn.string = candidate.isInside ? i18n("卸下") : i18n("选择");
  }

  private choose(): void {
    const { heroUuid, pos, fish, isInside } = this.data;
    if (isInside) FishTankProxy.Ins.TakeOutFishTankRequest({ heroUuid, uuid: fish.uuid });
    else FishTankProxy.Ins.PutInFishTankRequest({ heroUuid, uuid: fish.uuid, pos });
  }
}

/** Height of the window with a full list, in pixels. */
const WINDOW_HEIGHT = 1010;
const SHORTEST_LIST = 140;

/** Dialog to choose the fish of a slot. */
@RefClass
export class FishTankChangeFishView extends bind(BasePanel, {
  cur_fishing_gp: Node,
  cur_fishing_item: FishTankChooseFishItem,
  my_fish_desc_lb: GameLabel,
  my_fish_num_lb: GameLabel,
  fish_list: ScrollerListComponent,
  backBtn: GameButton,
}) {
  static override readonly demo = (): FishTankChangeFishViewVo => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0]!, fishType: 2, pos: 1 });
  /** Heights of the list with a fish in the slot and without, in pixels. */
  static readonly ScrollViewHeight = [595, 835] as const;

  override skinName = "fish_tank/prefabs/fish_tank_change_fish_view";
  private slot!: FishTankChangeFishViewVo;
  /** Uuid of the fish in the slot. */
  private currentUuid = "";

  /** Returns the fish that fit a slot, the best first. */
  static candidates(slot: FishTankChangeFishViewVo): FishTankCandidate[] {
    const sumAttrs = ({ attr }: Fish): number => [...(attr ?? [])].reduce((sum, [, value]) => sum + value, 0);
    const fitting = FishingModule.Ins.boxFish.filter(({ code = 0 }) => FishLO.get(code)?.type === slot.fishType);
    return fitting.sort((a, b) => sumAttrs(b) - sumAttrs(a)).map((fish) => ({ ...slot, fish }));
  }

  override addEvents(): void {
    this.onPress(this.ui.backBtn, () => this.close());
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, () => {
      if (this.uuidIn(this.slot) === this.currentUuid) this.updateView(this.slot);
      else this.close();
    });
  }

  private uuidIn({ heroUuid, fishType, pos }: FishTankChangeFishViewVo): string {
    const group = FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)?.fishInfos?.getValue(fishType)?.fishInfo;
    return [...(group ?? [])].find((fish) => fish.pos === pos)?.uuid ?? "";
  }

  override updateView(slot: FishTankChangeFishViewVo): void {
    this.slot = slot;
    this.currentUuid = this.uuidIn(slot);
    const { cur_fishing_gp, cur_fishing_item, my_fish_desc_lb, my_fish_num_lb, fish_list } = this.ui;
    const currentFish = FishingModule.Ins.getFish(this.currentUuid);
    cur_fishing_gp.active = !!currentFish;
    if (currentFish) cur_fishing_item.data = { ...slot, fish: currentFish, isInside: true };
    const candidates = FishTankChangeFishView.candidates(slot);
    my_fish_desc_lb.string = FishTypeLO.get(slot.fishType)?.name ?? "";
    my_fish_num_lb.string = i18n`${candidates.length}条`;
    const [heightWithFish, heightWithout] = FishTankChangeFishView.ScrollViewHeight;
    const height = currentFish ? heightWithFish : heightWithout;
    fish_list.node.height = height;
    fish_list.dataProvider = candidates;
    // The window shrinks with a short list.
    const spare = Math.max(0, height - Math.max(fish_list.contentHeight, SHORTEST_LIST));
    fish_list.node.height = height - spare;
    this.root.height = WINDOW_HEIGHT - spare;
  }
}
