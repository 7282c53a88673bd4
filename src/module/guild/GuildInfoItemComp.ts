import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { EGuildOperationType_Guild_Enum as Deed } from "@/proxy/proto/GuildProto";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { GuildCard, isFull } from "./GuildCard";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";
import { operate } from "./operate";

export interface GuildRow {
  guildInfo: Guild;
  applied: boolean;
  selectStatus: boolean;
}

const requirementOf = ({ requireInfo }: Guild): number => requireInfo?.requireFightCap ?? 0;
const myPower = (): number => PlayerModule.Ins.playerInfo?.fightCap ?? 0;

/** Row of a guild to join. The button shows an unmet requirement. */
@RefClass
export class GuildInfoItemComp extends bind(BaseComponent<GuildRow>, {
  card: GuildCard,
  avatarGp: GameButton,
  applyBtn: CommonButtonComponent,
  requireBtn: ColorCostBtnComponent,
  require_lb: GameLabel,
  selectImg: Node,
}) {
  override onEnable(): void {
    const { avatarGp, applyBtn, requireBtn } = this.ui;
    for (const button of [applyBtn, requireBtn]) this.onPress(button, this.apply);
    this.onPress(this, () => GuildModule.Ins.dispatchEvent(Event.SelectGuildInfoItem, this.data.guildInfo));
    this.onPress(avatarGp, () => openScreen("GuildDetailView", { guildInfo: this.data.guildInfo }));
  }

  override setData(row: GuildRow): void {
    super.setData(row);
    const { guildInfo, applied, selectStatus } = row;
    const { card, applyBtn, requireBtn, require_lb, selectImg } = this.ui;
    const full = isFull(guildInfo);
    const requirement = requirementOf(guildInfo);
    const showsRequirement = !applied && !full && requirement > 0;
    card.data = guildInfo;
    selectImg.active = selectStatus;
    applyBtn.node.active = !showsRequirement;
    requireBtn.node.active = showsRequirement;
    require_lb.string = i18n`要求战力${NumberFormatUtils.formatNumStyle1(requirement)}`;
    applyBtn.color = applied ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
    if (applied) applyBtn.string = i18n("取 消");
    else applyBtn.string = full ? i18n("人数已满") : i18n("加入");
    UIUtils.setGrey(applyBtn.node, !applied && full);
    UIUtils.setGrey(requireBtn.node, requirement > myPower());
  }

  private apply(): void {
    const { guildInfo, applied } = this.data;
    if (applied) {
      operate(Deed.CancelJoin, guildInfo.id, guildInfo);
      return;
    }
    const waitSeconds = ConfigMgr.getConstValue("QuitGuildTimeLimit");
    const { lastQuitGuildDt = 0 } = GuildModule.Ins.playerGuild ?? {};
    if (TimerManager.Ins.getServerTime() <= lastQuitGuildDt + waitSeconds) {
      return PopMgr.Ins.show(i18n`退出联盟后${TimerManager.Ins.getFormatBySecond2(waitSeconds)}内无法加入其他联盟`);
    }
    if (isFull(guildInfo)) return PopMgr.Ins.show(i18n("人数已满"));
    if (requirementOf(guildInfo) > myPower()) return PopMgr.Ins.show(i18n("您的战力不符合需求"));
    operate(Deed.Join, guildInfo.id, guildInfo);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.JoinGangs);
  }
}
