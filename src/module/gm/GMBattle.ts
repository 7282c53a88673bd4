import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { TestProxy } from "@/proxy/proxy/TestProxy";

/** Fights any player of the server. */
@RefClass
export class GMBattle extends bind(BasePanel, { player: EditBox, btn_fight: CommonButtonComponent }) {
  override skinName = "gm/prefabs/gm_battle";

  override addEvents(): void {
    const { player, btn_fight } = this.ui;
    this.onPress(btn_fight, () => {
      TestProxy.Ins.BattleTestRequest({ playerId: Number(player.string) || 0 });
      this.close();
    });
  }
}
