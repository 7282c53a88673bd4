import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import type { SClientRewardPreview_GameDef_S2C as Preview } from "@/proxy/proto/GameDefProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { HeroModule } from "../hero/HeroModule";

/** Shows what resetting one piece, or all pieces of a hero, refunds. */
@RefClass
export class HeroEquipResetPanel extends bind(BasePanel, {
  rewardList: ListView,
  cancelBtn: GameButton,
  confirmBtn: CommonButtonComponent,
}) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.getHeroBySubType(1001)?.uuid });

  override skinName = "hero/prefabs/heroEquipResetPanel";
  /** Sends the reset whose refund is shown. */
  private reset: (() => void) | undefined;

  override addEvents(): void {
    this.onPress(this.ui.cancelBtn, this.close);
    this.onPress(this.ui.confirmBtn, () => {
      if (!this.reset) return;
      this.reset();
      this.close();
    });
  }

  override updateView({ heroUuid, uuid }: { heroUuid?: string; uuid?: string }): void {
    this.show(undefined);
    const { Ins } = EquipProxy;
    if (uuid) {
      Ins.RollBackEquipPreviewRequest({ uuid }, [
        ({ rewardPreview }) => this.show(() => Ins.RollBackEquipRequest({ uuid }), rewardPreview),
      ]);
    } else {
      Ins.OneKeyRollBackEquipPreviewRequest({ heroUuid }, [
        ({ rewardPreview }) => this.show(() => Ins.OneKeyRollBackEquipRequest({ heroUuid }), rewardPreview),
      ]);
    }
  }

  private show(reset: (() => void) | undefined, preview?: Preview): void {
    this.reset = reset;
    this.ui.rewardList.dataProvider = [...(preview?.rewards ?? [])];
    this.ui.confirmBtn.color = reset ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }
}
