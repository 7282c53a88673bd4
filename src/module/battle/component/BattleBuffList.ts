import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import type { BuffData } from "../vos/BattleEntityData";
import { buffLook } from "./buffLook";

/** Pictures of the frames, by kind of buff. */
const FRAMES = ["buff_sign", "buff_up", "buff_down"];

export interface BuffIconData {
  type: number;
  count: number;
}

/** Icon of a buff, with its number of layers. */
@RefClass
export class BattleBuffIcon extends BaseComponent<BuffIconData> {
  frame: GameSprite | null = null;
  icon: GameSprite | null = null;
  level: GameLabel | null = null;

  override setData(data: BuffIconData): void {
    super.setData(data);
    const { icon, kind } = buffLook(data.type);
    if (this.icon) this.icon.source = icon;
    if (this.frame) this.frame.source = BattlePathUtils.getNewUIPath(FRAMES[kind]!);
    if (this.level) this.level.string = data.count > 1 ? String(data.count) : "";
  }
}

/** The newest buffs above a fighter's head, as many as fit. */
@RefClass
export class BattleBuffList extends BaseComponent {
  iconPrefab: Prefab | null = null;
  maxCount = 5;
  private readonly icons = new Map<number, Node>();

  updateList(buffs: readonly BuffData[]): void {
    const counts = new Map<number, number>();
    for (const { type } of buffs) if (buffLook(type).icon) counts.set(type, (counts.get(type) ?? 0) + 1);
    const shownCounts = new Map([...counts].slice(-this.maxCount));
    for (const [type, node] of this.icons) {
      if (shownCounts.has(type)) continue;
      this.icons.delete(type);
      node.destroy();
    }
    for (const [type, count] of shownCounts) {
      let node = this.icons.get(type);
      if (!node) {
        node = this.iconPrefab!.instantiate();
        this.icons.set(type, node);
        this.node.addChild(node);
      }
      node.getComponent(BattleBuffIcon)!.data = { type, count };
    }
  }
}
