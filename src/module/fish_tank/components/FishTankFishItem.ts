import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../../common/openScreen";
import { FishIconItemComponent } from "../../fishing/component/FishIconItemComponent";
import { FishingModule } from "../../fishing/FishingModule";
import { FishTankModule } from "../FishTankModule";
import type { FishTankFishItemVo } from "../vos/FishTankMainViewVo";

/** A slot of a tank: shows its fish, a free place, or the level that unlocks it. */
@RefClass
export class FishTankFishItem extends bind(BaseComponent<FishTankFishItemVo>, {
  card: FishIconItemComponent,
  unlock_tip_gp: Node,
  unlock_tip_lb: GameLabel,
  lock_img: Node,
  change_btn: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.change_btn, this.change);
  }

  private get fish(): Fish | undefined {
    const { justShowFish, showFish, heroUuid, fishType, pos } = this.data;
    if (justShowFish) return showFish;
    const group = FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)?.fishInfos?.getValue(fishType);
    const fishHere = [...(group?.fishInfo ?? [])].find((fish) => fish.pos === pos);
    return FishingModule.Ins.getFish(fishHere?.uuid ?? "");
  }

  override setData(slot: FishTankFishItemVo): void {
    super.setData(slot);
    const { card, unlock_tip_gp, unlock_tip_lb, lock_img, change_btn } = this.ui;
    const { justShowFish, showFishTankLevel, heroUuid, unlockLevel = Infinity, isNull } = slot;
    const level = justShowFish ? showFishTankLevel : (FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)?.level ?? 1);
    const isLocked = isNull || unlockLevel > level;
    const { fish } = this;
    card.node.active = !!fish;
    if (fish) card.fish = fish;
    unlock_tip_gp.active = !fish;
    lock_img.active = isLocked;
    if (isNull || unlockLevel === Infinity) unlock_tip_lb.string = i18n("尚未开放");
    else if (isLocked) unlock_tip_lb.string = i18n`鱼缸${unlockLevel}级开放`;
    // Only the owner can fill a free place.
    else unlock_tip_lb.string = justShowFish ? "" : i18n("可以放入一条鱼");
    change_btn.node.active = !justShowFish && !isLocked;
    change_btn.string = fish ? i18n("更换") : i18n("放入");
    change_btn.color = fish ? BTN_COLOR.SMALL_BLUE : BTN_COLOR.SMALL_YELLOW;
  }

  private change(): void {
    const { heroUuid, fishType, pos } = this.data;
    openScreen("FishTankChangeFishView", { heroUuid, fishType, pos });
  }
}
