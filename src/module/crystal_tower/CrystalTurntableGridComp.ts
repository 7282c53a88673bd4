import type { CrystalTowerLO } from "@/config/pve";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { CrystalTowerEventType, CrystalTowerModule } from "./CrystalTowerModule";

/** How far a chosen piece of the ring rises, and how long that takes. */
const [RISE, SECONDS] = [16, 0.25];

export interface GridData {
  index: number;
  /** From 1 to 5. */
  quality: number;
  rewardInfo: CrystalTowerLO;
  /** Of the crystal and its count within the piece. */
  badge: readonly [x: number, y: number];
}

/** A piece of the ring, with the crystals of a quality. */
@RefClass
export class CrystalTurntableGridComp extends bind(BaseComponent<GridData>, {
  bg: GameSprite,
  badge: GameButton,
  icon: GameSprite,
  num_lb: GameLabel,
}) {
  private _isSelect = false;
  private rest = 0;

  override onEnable(): void {
    const choose = (): void => CrystalTowerModule.Ins.dispatchEvent(CrystalTowerEventType.ClickGrid, { index: this.data.index });
    this.listen(this.ui.badge, BtnEventType.OnTouchTap, choose);
  }

  override setData(data: GridData): void {
    super.setData(data);
    const { bg, badge, icon } = this.ui;
    bg.source = `crystal_tower/new_ui/ui_atlas/baoxiang_btn_zp${data.quality}`;
    icon.source = `crystal_tower/new_ui/ui_atlas/baoxiang_icon_bx${data.quality}`;
    [badge.node.x, badge.node.y] = data.badge;
    this.rest = this.node.y;
  }

  get isSelect(): boolean {
    return this._isSelect;
  }

  set isSelect(value: boolean) {
    if (value === this._isSelect) return;
    this._isSelect = value;
    stopTweens(this.node);
    tween(this.node).to(SECONDS, { y: this.rest + (value ? RISE : 0) }).start();
  }

  set boxNum(num: number) {
    this.ui.num_lb.string = `x${num}`;
  }
}
