import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { hasInstaller } from "@/core/utils/installer";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { install } from "@/rules/activity/install";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { CommonModule } from "../../common/CommonModule";
import { offersInstall } from "../../common/links";
import { HangUpModule } from "../../hangup/HangUpModule";
import { activity } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActConfig406 } from "../configs/ActConfig406";

interface Gift {
  reward: Triple;
  status: Status;
}

@RefClass
export class CommunityWelfareGetItem extends bind(BaseComponent<Gift>, { vo: BaseItem, received: Node }) {
  override setData(gift: Gift): void {
    super.setData(gift);
    const { vo, received } = this.ui;
    vo.data = GeneralConfig.entityOf(gift.reward);
    received.active = gift.status === Status.RECEIVED;
    UIUtils.setBlack(vo.node, received.active, 0.6);
  }
}

/** Invites browser players to install the client. */
@RefClass
export class ActView406 extends bind(ActivityBasePanel<typeof install>, { rewardList: ListView, btn_go: CommonButtonComponent }) {
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_go, () => {
      CommonModule.Ins.H5CallExeInstall();
      this.close();
    });
  }

  override draw(): void {
    const rows = this.rows.filter(({ id }) => id === ActConfig406.RewardId);
    this.ui.rewardList.dataProvider = rows.flatMap(({ rewards = [], status }) => rewards.map((reward): Gift => ({ reward, status })));
  }
}

const [FIRST_SECTION, LAST_SECTION] = ActConfig406.KRH5GuideInstallControl;

activity(install)([Act.GameCommunityTask2], {
  view: ActView406,
  noticeFunc: () => false,
  isOpen() {
    const { sectionId = 0 } = HangUpModule.Ins.challengeInfo ?? {};
    return offersInstall() && hasInstaller() && sectionId >= FIRST_SECTION && sectionId <= LAST_SECTION;
  },
});
