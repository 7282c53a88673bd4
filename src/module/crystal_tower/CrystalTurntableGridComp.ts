import type { CrystalTowerLO } from "@/config/pve";
import { inShape, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { CrystalTowerEventType, CrystalTowerModule } from "./CrystalTowerModule";

const RISE = { height: 16, seconds: 0.25 };

interface GridData {
  index: number;
  /** From 1 to 5. */
  quality: number;
  rewardInfo: CrystalTowerLO;
  /** Position of the crystal and its count within the piece. */
  badge: readonly [x: number, y: number];
  /** The corners of the piece. */
  shape: readonly Point[];
}

/** A piece of the ring, with the crystals of a quality. */
@RefClass
export class CrystalTurntableGridComp extends bind(BaseComponent<GridData>, {
  bg: GameSprite,
  badge: Node,
  crystal: GameSpine,
  icon: GameSprite,
  num_lb: GameLabel,
}) {
  private _isSelect = false;
  /** Height of the piece while it isn't selected. */
  private restY = 0;

  override onEnable(): void {
    const { node } = this.ui.bg;
    // The rectangles of neighbours overlap: a touch beside the piece is for the one beneath.
    const isBeside = (at: Point): boolean => !inShape(this.node.toLocal(at), this.data.shape);
    node.letsThrough = isBeside;
    this.listen(node, NodeEvent.TouchStart, ({ point }: TouchEvent) => {
      if (!isBeside(point)) CrystalTowerModule.Ins.dispatchEvent(CrystalTowerEventType.ClickGrid, { index: this.data.index });
    });
  }

  override setData(data: GridData): void {
    super.setData(data);
    const { bg, badge, crystal, icon } = this.ui;
    bg.source = `crystal_tower/new_ui/ui_atlas/baoxiang_btn_zp${data.quality}`;
    icon.source = `crystal_tower/new_ui/ui_atlas/baoxiang_icon_bx${data.quality}`;
    crystal.setSkin(`baoxiang_${data.quality}`);
    crystal.restartLoop("ui_baoxiang_sg");
    badge.setPosition(...data.badge);
    this.restY = this.node.y;
  }

  get isSelect(): boolean {
    return this._isSelect;
  }

  set isSelect(isSelected: boolean) {
    if (isSelected === this._isSelect) return;
    this._isSelect = isSelected;
    stopTweens(this.node);
    tween(this.node).to(RISE.seconds, { y: isSelected ? this.restY + RISE.height : this.restY }).start();
  }

  set boxNum(num: number) {
    this.ui.num_lb.string = `x${num}`;
  }
}
