import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { BattleFormationModule } from "../battleFormation/BattleFormationModule";
import { BattleFormationUtil } from "../battleFormation/BattleFormationUtil";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { FormationHost } from "./FormationHost";
import { FormationType, type IFormationSelecter } from "./formationSelecter/IFormationSelecter";
import { MainFormationSelecter } from "./formationSelecter/MainFormationSelecter";
import { ModuleFormationSelecter } from "./formationSelecter/ModuleFormationSelecter";
import { MultiFormationSelecter } from "./formationSelecter/MultiFormationSelecter";
import type { FormationCell } from "./items/HeroFormationViewHeroItemComponent";
import type { TeamTab } from "./items/HeroFormationViewMultiTeamItem";

interface FormationData {
  /** Id of the game mode that the team is for. */
  moduleId?: Feature;
  formationType?: FormationType;
  notShowUseBtn?: boolean;
}

const LIST_TOP = 19;

/** Sets up teams: the main one, the numbered ones, and those of game modes. */
@RefClass
export class HeroFormationView extends bind(FormationHost, {
  teamList: ListView,
  lb_power: GameLabel,
  lb_tips: Node,
  btn_use: CommonButtonComponent,
}) {
  override skinName = "hero/prefabs/heroFormationView";
  override isOpaque = true;
  private data: FormationData = {};
  private teamId = 0;
  /** By team id, in order. */
  private selecters = new Map<number, IFormationSelecter>();

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_use, this.useTeam);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerFightUpdate, this.updateFightCap);
  }

  override updateView(data: FormationData = {}): void {
    this.data = data;
    const { moduleId = 0, formationType } = data;
    const { MainTeamId, maxBattleFormationNum } = BattleFormationModule.Ins;
    const hasOwnTeam = formationType === FormationType.Moudle;
    const numberedTeams = BattleFormationUtil.isTeamUnlock(1) ? Array.from({ length: maxBattleFormationNum }, (_, i) => i + 1) : [];
    this.selecters = new Map<number, IFormationSelecter>([
      [MainTeamId, hasOwnTeam ? new ModuleFormationSelecter(moduleId) : new MainFormationSelecter()],
      ...numberedTeams.map((id) => [id, new MultiFormationSelecter(id)] as const),
    ]);
    const teamId = BattleFormationModule.Ins.getTeamId(moduleId);
    const isOffered = this.selecters.has(teamId) && BattleFormationUtil.isTeamUnlock(teamId);
    this.changeTeam(!hasOwnTeam && isOffered ? teamId : MainTeamId, { force: true });
  }

  /** Shows another team. With `force` the same one is shown anew. */
  changeTeam(teamId: number, { force = false } = {}): void {
    if (!BattleFormationUtil.isTeamUnlock(teamId, true) || (teamId === this.teamId && !force)) return;
    this.teamId = teamId;
    const selecter = this.selecters.get(teamId)!;
    this.showTeam(selecter);
    this.updateTabs();
    this.updateFightCap();
    const listWidget = this.ui.heroList.getComponent(Widget)!;
    listWidget.top = selecter.getHeroListTopWidget?.() ?? LIST_TOP;
    listWidget.updateAlignment();
    this.ui.lb_tips.active = !!selecter.isLongClickTipsShow?.();
    selecter.onTeamItemClick?.();
  }

  protected override onTeamUpdate(): void {
    super.onTeamUpdate();
    this.updateTabs();
    this.updateFightCap();
  }

  /** Heroes on the board come first. */
  protected override placeOf({ formationPos }: FormationCell): number {
    return formationPos || Infinity;
  }

  /** The team that the game mode uses, if the screen was opened for one. */
  private get usedTeamId(): number | undefined {
    const { moduleId } = this.data;
    return moduleId && BattleFormationModule.Ins.getTeamId(moduleId);
  }

  /** Shows tabs if there are several teams. */
  private updateTabs(): void {
    const { teamList, btn_use } = this.ui;
    const { usedTeamId } = this;
    teamList.node.active = this.selecters.size > 1;
    teamList.dataProvider = [...this.selecters.keys()].map((teamId): TeamTab => ({
      teamId,
      teamName: BattleFormationModule.Ins.getTeamName(teamId),
      isCurTeam: usedTeamId === teamId,
      selected: this.teamId === teamId,
      // A second tap renames a numbered team.
      onClick: (id) => (id && id === this.teamId ? openScreen("TeamNamePanel", { teamId }) : this.changeTeam(id)),
    }));
    btn_use.node.active = usedTeamId !== undefined && usedTeamId !== this.teamId && !this.data.notShowUseBtn;
  }

  private updateFightCap(): void {
    this.ui.lb_power.string = this.selecter.getFightCap();
  }

  private useTeam(): void {
    BattleFormationProxy.Ins.ChooseBattleFormationTeamRequest({ moduleId: this.data.moduleId, teamId: this.teamId });
  }
}
