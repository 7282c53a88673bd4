import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { DateUtils } from "@/extension/utils/DateUtils";
import { bind } from "@/extension/view/ResBase";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { isSilenced, saveSilenced } from "../common/Occasions";
import { rewardsOf } from "../rank/places";

/** Texts and dates of a competition. */
export interface Invitation {
  title: string;
  /** Picture of its card among the modes. */
  picture: string;
  season?: string;
  stage: string;
  from: number;
  to: number;
}

/** Invites to a running competition, and shows the winner's reward. */
export abstract class CompetitionPopView extends bind(BasePanel, {
  lb_title: GameLabel,
  picture: GameSprite,
  seaSonLb: GameLabel,
  stageLb: GameLabel,
  dateLb: GameLabel,
  prize: Node,
  gp_rewards1: ListView,
  toggle_skip: Toggle,
  enterBtn: CommonButtonComponent,
}) {
  override skinName = "entrance/prefabs/competitionPopView";
  /** Key for `saveSilenced`. */
  protected abstract readonly key: string;
  protected abstract readonly ranks: RankType;
  protected abstract invite(): Invitation;
  protected abstract enter(): void;

  override addEvents(): void {
    const { toggle_skip, enterBtn } = this.ui;
    this.listen(toggle_skip.node, TOGGLE, () => saveSilenced(this.key, toggle_skip.isChecked));
    this.onPress(enterBtn, () => {
      this.close();
      this.enter();
    });
  }

  override updateView(): void {
    const { lb_title, picture, seaSonLb, stageLb, dateLb, prize, gp_rewards1, toggle_skip } = this.ui;
    const { title, picture: source, season, stage, from, to } = this.invite();
    lb_title.string = title;
    picture.source = source;
    UIUtils.showText(seaSonLb, season);
    stageLb.string = stage;
    dateLb.string = i18n`${dateOf(from)}~${dateOf(to)}`;
    const [first] = rewardsOf(this.ranks);
    prize.active = !!first;
    if (first) gp_rewards1.dataProvider = first.rewards.map(([type, code]) => ({ type, code }));
    toggle_skip.isChecked = isSilenced(this.key);
  }
}

export function dateOf(time: number): string {
  return DateUtils.formatTime(GameMgr.Ins.changeLocalTime(time) * 1000, i18n("M月d日"));
}
