import { BaseItem } from "@/component/ui/item/BaseItem";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { TeamInfo_EliminationArena_S2C as Team } from "@/proxy/proto/EliminationArenaProto";
import type { SBasePet_GameDef_S2C as Pet } from "@/proxy/proto/GameDefProto";

export interface HeroCell {
  /** The slot is empty without it. */
  nodeInfo?: Pet;
  isHide?: boolean;
  nodePos?: Point;
  nodeScale?: number;
}

const SLOTS = [1, 2, 3, 4, 5];

/** A hero of a tournament's team. */
@RefClass
export class HighPVPHeroItemComp extends bind(BaseComponent<HeroCell>, { emptyNode: Node, hideNode: Node, baseItemNode: BaseItem }) {
  override setData(cell: HeroCell): void {
    super.setData(cell);
    const { emptyNode, hideNode, baseItemNode } = this.ui;
    const { nodeInfo: hero, isHide, nodePos, nodeScale = 0.3 } = cell;
    const isShown = !!hero && !isHide;
    baseItemNode.node.active = isShown;
    // Hidden heroes and empty slots look the same.
    emptyNode.active = hideNode.active = !isShown;
    if (isShown) baseItemNode.data = { type: Entity.EEntityTypeHero, code: hero.code ?? 0, originData: hero };
    if (nodePos) this.node.setPosition(nodePos.x, nodePos.y);
    this.node.scale = nodeScale;
  }
}

/** Returns a cell for each slot of a team, also for empty ones. */
export const cellsOf = (team: Team | undefined, look: (pos: number) => Pick<HeroCell, "nodePos" | "nodeScale">): HeroCell[] => {
  const heroes = [...(team?.attackTeam ?? [])];
  return SLOTS.map((slot) => ({ nodeInfo: heroes.find(({ pos }) => pos === slot), ...look(slot) }));
};
