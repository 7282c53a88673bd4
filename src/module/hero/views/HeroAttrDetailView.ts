import { AttributeDescLO } from "@/config/battle";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { NodeEvent } from "@/engine/Node";
import { TAP_DISTANCE, type TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroModule } from "../HeroModule";

/** Type of the last basic attribute. */
const LAST_BASIC = 4;

/** All attributes of a hero. A tap closes the panel. */
@RefClass
export class HeroAttrDetailView extends bind(BasePanel, { baseAttrs: ListView, specialAttrs: ListView }) {
  static override readonly demo = () => ({ hero: HeroModule.Ins.getHeroBySubType(1001) });

  override skinName = "hero/prefabs/heroAttrDetailView";

  /** Scrolling doesn't close the panel. */
  override addEvents(): void {
    this.listen(this.root, NodeEvent.TouchEnd, ({ x, y, startX, startY, holder }: TouchEvent) => {
      // The list holds touches that stop it while it moves.
      if (!holder && Math.hypot(x - startX, y - startY) <= TAP_DISTANCE) this.close();
    });
  }

  override updateView({ hero }: { hero?: Hero_GameDef_S2C } = {}): void {
    const types = AttributeDescLO.rows.map(({ type }) => type);
    const rows = types.map((type) => ({ type, value: hero?.attr?.getValue(type) ?? 0 }));
    this.ui.baseAttrs.dataProvider = rows.filter(({ type }) => type <= LAST_BASIC);
    this.ui.specialAttrs.dataProvider = rows.filter(({ type }) => type > LAST_BASIC);
  }
}
