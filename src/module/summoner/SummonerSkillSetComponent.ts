import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { TAP_DISTANCE, type TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { CASTING_PLACES } from "@/rules/summoner";
import { openScreen } from "../common/openScreen";
import { SummonerModule, SummonerModuleEventType } from "./SummonerModule";
import { SummonerSkillDetailPanel } from "./SummonerSkillDetailPanel";

interface CastingPlace {
  index: number;
  /** 0 for an empty place. */
  skill: number;
  selected: boolean;
}

const iconOf = (skill: number): string => {
  const row = SkillBaseLO.get(skill);
  return row ? ResPathUtils.getShuzhiPath(row.iconName) : "";
};

@RefClass
export class SummonerSkillItem extends bind(BaseComponent<CastingPlace>, {
  skillIcon: GameSprite,
  skillName: GameLabel,
  add: Node,
  selectImg: Node,
  lb_place: GameLabel,
  arrow: Node,
}) {
  override setData(place: CastingPlace): void {
    super.setData(place);
    const { index, skill, selected } = place;
    const { skillIcon, skillName, add, selectImg, lb_place, arrow } = this.ui;
    skillIcon.source = iconOf(skill);
    skillName.string = SkillBaseLO.get(skill)?.name ?? "";
    add.active = !skill;
    selectImg.active = selected;
    lb_place.string = String(index + 1);
    arrow.active = index < CASTING_PLACES - 1;
  }
}

/** The skills that the trainer casts, in their order. */
@RefClass
export class SummonerSkillSetComponent extends bind(BaseComponent, { skillList: ListView, dragged: GameSprite }) {
  /** Skills can be moved, and a tap selects a place. Otherwise a tap explains the skill, or calls `onEmpty`. */
  isEditable = false;
  onEmpty: () => void = () => {};
  private _curSelectPos = 0;
  /** The place where the touch began, -1 for none. */
  private touchedIndex = -1;

  get curSelectPos(): number {
    return this._curSelectPos;
  }

  override onEnable(): void {
    this.ui.dragged.node.active = false;
    this.node.oneFinger = true;
    this.listen(this.node, NodeEvent.TouchStart, ({ point }: TouchEvent) => {
      this.touchedIndex = this.indexAt(point);
    });
    this.listen(this.node, NodeEvent.TouchMove, this.onMove);
    this.listen(this.node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.onDrop);
    this.listen(SummonerModule.Ins, SummonerModuleEventType.SummonerBattleSkillUpdate, this.refresh);
    this.refresh();
  }

  /** The skills by place, 0 for an empty one. */
  get row(): number[] {
    return [...SummonerModule.Ins.battleSkillMap.getValues()];
  }

  resetSelectPos(): void {
    this.select(0);
  }

  /** Selects the first empty place, or else the first one. */
  selectEmpty(): void {
    this.select(Math.max(0, this.row.indexOf(0)));
  }

  private select(index: number): void {
    this._curSelectPos = index;
    this.refresh();
  }

  refresh(): void {
    this.ui.skillList.dataProvider = this.row.map((skill, index): CastingPlace => {
      return { index, skill, selected: this.isEditable && index === this._curSelectPos };
    });
  }

  /** Puts a skill into the selected place, or removes it if it's in the row. Then the next empty place is selected. */
  toggle(skill: number): void {
    const { row } = this;
    const index = row.indexOf(skill);
    if (index < 0) row[this._curSelectPos] = skill;
    else row[index] = 0;
    this.send(row);
  }

  private send(skills: number[]): void {
    SummonerModule.Ins.sentSkills.keep(SummonerProxy.Ins.ChangeDestinyFormationRequest({ skills }), skills);
    this.selectEmpty();
  }

  private indexAt(point: Point): number {
    return this.row.findIndex((_, i) => this.ui.skillList.getItemNodeByIndex(i)?.hit(point));
  }

  private onMove({ point, startX, startY }: TouchEvent): void {
    const { node: dragged } = this.ui.dragged;
    const skill = this.row[this.touchedIndex];
    if (!this.isEditable || !skill) return;
    const distance = Math.hypot(point.x - startX, point.y - startY);
    if (!dragged.active && distance <= TAP_DISTANCE) return;
    this.ui.dragged.source = iconOf(skill);
    dragged.active = true;
    const { x, y } = this.node.toLocal(point);
    dragged.setPosition(x, y);
  }

  private onDrop({ point, simulated }: TouchEvent): void {
    const { node: dragged } = this.ui.dragged;
    const wasDragged = dragged.active;
    dragged.active = false;
    const from = this.touchedIndex;
    this.touchedIndex = -1;
    const to = this.indexAt(point);
    if (simulated || from < 0 || to < 0) return;
    if (from === to) {
      if (!wasDragged) this.choose(to);
      return;
    }
    if (!wasDragged) return;
    const { row } = this;
    [row[from], row[to]] = [row[to]!, row[from]!];
    this.send(row);
  }

  private choose(index: number): void {
    const skill = this.row[index];
    if (this.isEditable) this.select(index);
    else if (skill) openScreen(SummonerSkillDetailPanel, { skill });
    else this.onEmpty();
  }
}
