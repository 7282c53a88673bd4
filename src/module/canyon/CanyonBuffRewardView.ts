import { ListView } from "@/component/ui/list/ListView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { CanyonBuff_Canyon_S2C as Blessing } from "@/proxy/proto/CanyonProto";

/** Shows randomly chosen blessings. */
@RefClass
export class CanyonBuffRewardView extends bind(BasePanel, { list: ListView, sure_btn: CommonButtonComponent }) {
  static override readonly demo = { buffs: [1, 4, 6, 10, 12].map((subType, i) => ({ subType, level: 1 + (i % 3) })) };
  override skinName = "canyon/prefabs/view/canyon_buff_reward_view";

  override addEvents(): void {
    this.onPress(this.ui.sure_btn, () => this.close());
  }

  override updateView({ buffs = [] }: { buffs?: Iterable<Blessing> }): void {
    this.ui.list.dataProvider = Array.from(buffs, (buff) => ({ buff }));
  }
}
