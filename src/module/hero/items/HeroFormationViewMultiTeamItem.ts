import { UIUtils } from "@/core/utils/UIUtils";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { BattleFormationUtil } from "@/module/battleFormation/BattleFormationUtil";

export interface TeamTab {
  /** 0 for the main team. */
  teamId: number;
  teamName: string;
  /** Whether the game mode uses this team. */
  isCurTeam: boolean;
  selected: boolean;
  onClick(teamId: number): void;
}

@RefClass
export class HeroFormationViewMultiTeamItem extends bind(BaseComponent<TeamTab>, {
  bg: GameSprite,
  teamName: GameLabel,
  useImg: Node,
  lockImg: Node,
  nameImg: Node,
}) {
  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchEnd, () => this.data.onClick(this.data.teamId));
  }

  override setData(tab: TeamTab): void {
    super.setData(tab);
    const { bg, teamName, useImg, lockImg, nameImg } = this.ui;
    const isOpen = BattleFormationUtil.isTeamUnlock(tab.teamId);
    bg.source = `hero/new_ui/formation/bz_btn_yeqian${tab.selected ? 1 : 2}`;
    teamName.string = tab.teamName;
    useImg.active = tab.isCurTeam;
    lockImg.active = !isOpen;
    nameImg.active = tab.selected && !!tab.teamId;
    UIUtils.setGrey(this.node, !isOpen);
  }
}
