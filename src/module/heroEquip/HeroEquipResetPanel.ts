import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { HeroModule } from "../hero/HeroModule";

/** What the reset of a hero's equipment gives back. */
@RefClass
export class HeroEquipResetPanel extends bind(BasePanel, { rewardList: ListView, cancelBtn: GameButton, confirmBtn: GameButton }) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.getHeroBySubType(1001)?.uuid });

  override skinName = "hero/prefabs/heroEquipResetPanel";
  private heroUuid = "";

  override addEvents(): void {
    this.listen(this.ui.cancelBtn, BtnEventType.OnTouchTap, this.close);
    this.listen(this.ui.confirmBtn, BtnEventType.OnTouchTap, () => {
      EquipProxy.Ins.OneKeyRollBackEquipRequest({ heroUuid: this.heroUuid });
      this.close();
    });
  }

  override updateView({ heroUuid }: { heroUuid: string }): void {
    this.heroUuid = heroUuid;
    const { rewardList } = this.ui;
    rewardList.dataProvider = [];
    EquipProxy.Ins.OneKeyRollBackEquipPreviewRequest({ heroUuid }, [
      ({ rewardPreview }) => (rewardList.dataProvider = [...(rewardPreview?.rewards ?? [])]),
    ]);
  }
}
