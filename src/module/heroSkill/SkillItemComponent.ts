import { SkillBaseLO } from "@/config/battle";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import type { Rect } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { LogMgr } from "@/extension/log/LogMgr";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ESkillActionType_Battle_Enum as ActionType } from "@/proxy/proto/BattleProto";

export interface SkillItemData {
  code?: number;
  unlock?: boolean;
  /** Shows the badge of active or passive skills. */
  showSkillType?: boolean;
  /** What is still needed to unlock the skill. */
  unlockTips?: string;
  /** The tapped cell, for the tip beside it. */
  posInfo?: Rect;
  decorateDescFunc?(desc: string): string;
}

const NAME_COLORS = { active: 0xedc199, passive: 0xedcb99 };

export const isActiveSkill = (skill: SkillBaseLO): boolean => skill.action === ActionType.Action;

/** A skill's cell. A tap explains the skill. */
@RefClass
export class SkillItemComponent<Data extends SkillItemData = SkillItemData> extends bind(BaseComponent, {
  skillIcon: GameSprite,
  skillName: GameLabel,
  activeSkill: Node,
  passiveSkill: Node,
}) {
  /** Leaves taps to the owner. */
  blockTouch = false;
  protected readonly tipName: string = "SkillDetailPanel";

  override onEnable(): void {
    const button = this.getComponent(GameButton);
    if (button && this.blockTouch) button.enabled = false;
    else if (button) this.onPress(button, this.explain);
  }

  override setData(data: Data | null): void {
    super.setData(data);
    const skill = data?.code ? SkillBaseLO.get(data.code) : null;
    if (data?.code && !skill) LogMgr.logError(`code=${data.code}技能在配置中不存在，策划自行检查`);
    this.draw(skill, data ?? ({} as Data));
  }

  reset(): void {
    this.data = null;
  }

  protected draw(skill: SkillBaseLO | null, { unlock = true, showSkillType = true }: Data): void {
    const { skillIcon, skillName, activeSkill, passiveSkill } = this.ui;
    skillIcon.source = skill ? ResPathUtils.getShuzhiPath(skill.iconName) : "";
    skillName.string = skill?.name ?? "";
    const isActive = !!skill && isActiveSkill(skill);
    skillName.node.color = isActive ? NAME_COLORS.active : NAME_COLORS.passive;
    activeSkill.active = showSkillType && isActive;
    passiveSkill.active = showSkillType && !!skill && !isActive;
    UIUtils.setGrey(this.node, !unlock);
  }

  private explain(): void {
    const { data, node } = this;
    if (data?.code) UIMgr.Ins.open(this.tipName, UILayerType.Tooltip, { ...data, posInfo: node.worldRect });
  }
}
