import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { FishLO } from "@/config/fishing";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishTankFishSwimCmp } from "../../fish_tank/components/FishTankFishSwimCmp";
import { FishTankEventType, FishTankModule } from "../../fish_tank/FishTankModule";
import { openScreen } from "../../common/openScreen";
import { FishingEventType, FishingModule } from "../FishingModule";

/** Maximum number of fish in the water. */
const MAX_SHOWN_FISH = 12;

/** The box with the fish that aren't in a tank. */
@RefClass
export class FishingBoxView extends bind(BaseView, {
  water: FishTankFishSwimCmp,
  lb_capacity: GameLabel,
  lb_empty: GameLabel,
  btn_list: CommonButtonComponent,
  btn_all: CommonButtonComponent,
}) {
  override skinName = "fishing/prefabs/fishingBoxView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    this.onPress(this.ui.btn_list, () => openScreen("FishingBoxAttrView"));
    this.onPress(this.ui.btn_all, () => openScreen("FishAllSellView"));
    this.listen(FishingModule.Ins, FishingEventType.FishingListUpdate, this.show);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this.show);
  }

  override updateView(): void {
    FishingModule.Ins.hasNewBoxFish = false;
    this.show();
  }

  private show(): void {
    const { boxFish, boxSize } = FishingModule.Ins;
    const { water, lb_capacity, lb_empty, btn_all } = this.ui;
    lb_empty.node.active = !boxFish.length;
    btn_all.enabled = boxFish.length > 0;
    btn_all.color = boxFish.length ? BTN_COLOR.BLUE : BTN_COLOR.GRAY;
    lb_capacity.string = `${boxFish.length}/${boxSize}`;
    water.FishNum = MAX_SHOWN_FISH;
    const colorOf = ({ code = 0 }: Fish): number => FishLO.get(code)?.color ?? 0;
    const rarestFish = boxFish.sort((a, b) => colorOf(b) - colorOf(a)).slice(0, MAX_SHOWN_FISH);
    const group = Dictionary.of(rarestFish.map((fish, i): [number, Fish] => [i, fish]));
    water.data = { showFish: Dictionary.of([[0, group]]), fishScale: 0.6 };
  }
}
