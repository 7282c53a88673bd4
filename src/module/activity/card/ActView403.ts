import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { openPage } from "@/core/utils/openPage";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { shown } from "@/rules/activity/shown";
import { vipLevel } from "../../recharge/vipLevels";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";

interface Settings {
  t_const?: { vip_level?: number };
  t_event_reward?: { rewards?: Triple[] }[];
}

/** The social network on which players of a region follow the game. */
const PAGES = { [ZoneType.GAT]: "facebook", [ZoneType.JA]: "line" } as const;

const site = (): string | undefined => {
  const page = PAGES[ZoneUtils.Ins.area as keyof typeof PAGES];
  return page && AgentConfig.Ins.agent?.pages?.[page];
};

/** Invites players to follow the game outside of it. */
@RefClass
export class ActView403 extends bind(ActivityBaseView<typeof shown>, { list: ListView, goto_btn: GameButton }) {
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.goto_btn, this._gotoUrlBtnTouchEndHandler);
  }

  override draw(): void {
    const { t_event_reward: events } = this.config as Settings;
    if (events) this.ui.list.dataProvider = GeneralConfig.convertRewardList(events[0]?.rewards);
  }

  _gotoUrlBtnTouchEndHandler(): void {
    openPage(site());
  }
}

activity(shown)([Act.EnjoyPrivileges], {
  view: ActView403,
  // Closed in regions without a page to follow.
  isOpen: ({ config }) => !!site() && vipLevel() >= ((config as Settings).t_const?.vip_level ?? 0),
});
