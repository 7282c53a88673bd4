import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Json } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** Describes a new version, with a reward for upgrading. */
@RefClass
export class VerUpgradeDescView extends bind(BasePanel, {
  rt_content: GameRichText,
  list_reward: ListView,
  btn_confirm: CommonButtonComponent,
}) {
  override skinName = "player/prefabs/VerUpgradeDescView";

  override addEvents(): void {
    this.onPress(this.ui.btn_confirm, () => {
      if (PlayerModule.Ins.hasUpgraded) PlayerInfoProxy.Ins.GetUpdateVersionRwdRequest();
      else SDKMgr.Ins.sdk.restart();
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.VerUpgradeInfo, () => {
      if (PlayerModule.Ins.verUpgradeInfoVersion) this.updateView();
      else this.close();
    });
  }

  override updateView(): void {
    const { rt_content, list_reward, btn_confirm } = this.ui;
    const { verUpgradeInfoContext, verUpgradeInfoReward, hasUpgraded } = PlayerModule.Ins;
    rt_content.string = verUpgradeInfoContext;
    list_reward.dataProvider = GeneralConfig.convertRewardList(Json.parse(verUpgradeInfoReward) as Triple[] | null);
    btn_confirm.color = hasUpgraded ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    btn_confirm.string = hasUpgraded ? i18n("领取奖励") : i18n("立即更新");
  }
}
