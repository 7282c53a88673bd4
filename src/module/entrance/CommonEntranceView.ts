import { BaseView } from "@/core/view/BaseView";
import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isUnlocked } from "../main/MainBtnConfig";
import { RankEventType, RankModule } from "../rank/RankModule";
import { CommonEntranceComponent } from "./CommonEntranceComponent";
import type { EntranceConfig } from "./EntranceConfigInterface";
import { EntranceToConfig } from "./EntranceToConfig";

/** The cards' template. */
@RefClass
export class EntranceCards extends Component {
  card: Prefab | null = null;
}

/** Lists the game modes. */
@RefClass
export class CommonEntranceView extends bind(BaseView, { title_lb: GameLabel, gp_content: EntranceCards }) {
  override skinName = "entrance/prefabs/commonEntranceView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    this.listen(RankModule.Ins, RankEventType.GetRankList, this._onGetRankListHandler);
  }

  override updateView(): void {
    const { titleStr, config } = EntranceToConfig.Pve;
    const { node, card } = this.ui.gp_content;
    this.ui.title_lb.string = i18n(titleStr);
    node.destroyAllChildren();
    const modes = Object.values(config()).filter((mode) => !mode.isBlock());
    const order = ({ moduleId, priority }: EntranceConfig): number => priority + (isUnlocked(moduleId) ? 0 : 100);
    for (const mode of modes.sort((a, b) => order(a) - order(b))) {
      const one: Node = card!.instantiate();
      node.addChild(one);
      one.getComponent(CommonEntranceComponent)!.data = mode;
    }
  }

  /** The cards tell the player's places. */
  private _onGetRankListHandler(_event: number, [, reply]: EventArgs): void {
    if (!reply.err) for (const card of this.ui.gp_content.node.getComponentsInChildren(CommonEntranceComponent)) card.updateWhenDataChange();
  }
}
