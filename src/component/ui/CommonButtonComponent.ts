import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";

const PICTURES: Record<BTN_COLOR, string> = {
  [BTN_COLOR.NONE]: "",
  [BTN_COLOR.GREEN]: "common_bth_daanlv",
  [BTN_COLOR.YELLOW]: "common_bth_daanhuang",
  [BTN_COLOR.GRAY]: "common_bth_daanhui",
  [BTN_COLOR.PURPLE]: "common_bth_daanzi",
  [BTN_COLOR.BLUE]: "common_bth_daanlan",
  [BTN_COLOR.RED]: "common_bth_daanhong",
  [BTN_COLOR.ORANGE]: "common_bth_daancheng",
  [BTN_COLOR.SMALL_BROWN]: "common_btn_xiaoanniu",
  [BTN_COLOR.SMALL_YELLOW]: "common_bth_xanniuhuang",
  [BTN_COLOR.SMALL_GREY]: "common_bth_xhui",
  [BTN_COLOR.SMALL_BLUE]: "common_bth_xlan",
  [BTN_COLOR.SMALL_GREEN]: "common_bth_xlv",
  [BTN_COLOR.SMALL_RED]: "common_btn_guan",
  [BTN_COLOR.SMALL_ORANGE]: "common_btn_xiaocheng",
};

interface ButtonData {
  icon?: string;
  text?: string;
  /** Path of an animation that plays over the button. */
  effect?: string;
  effectOffset?: Point;
  clickFunc?: () => void;
}

/** The game's standard button, with a colour, a caption and an optional icon. */
@RefClass
export class CommonButtonComponent extends GameButton {
  spriteBg: GameSprite | null = null;
  label: GameLabel | null = null;
  icon: GameSprite | null = null;
  effect: GameSpine | null = null;
  protected data: ButtonData = {};
  private currentColor = BTN_COLOR.NONE;

  /** The caption. */
  get string(): string {
    return this.label?.string ?? "";
  }

  set string(value: string) {
    if (this.label) this.label.string = value;
  }

  get color(): BTN_COLOR {
    return this.currentColor;
  }

  set color(value: BTN_COLOR) {
    if (!this.spriteBg) return;
    this.currentColor = value;
    this.spriteBg.source = value ? ResPathUtils.getCommonTexturePath(`btn/${PICTURES[value]}`) : "";
    if (this.label) {
      this.label.node.color = 0xffffff;
      this.label.outlineWidth ||= 3;
    }
    this._onColorChange();
  }

  set btnColor(value: BTN_COLOR) {
    this.color = value;
  }

  /** The colour by name, for prefabs. */
  set style(name: keyof typeof BTN_COLOR) {
    this.color = BTN_COLOR[name];
  }

  setIcon(path: string): void {
    if (this.icon) this.icon.source = path;
  }

  setData(data: ButtonData): void {
    this.data = data;
    this.updateWhenDataChanged();
  }

  updateWhenDataChanged(): void {
    const { text, icon = "", effect = "", effectOffset = { x: 0, y: 0 }, clickFunc } = this.data;
    if (text !== undefined) this.string = text;
    this.setIcon(icon);
    if (this.effect) {
      this.effect.source = effect;
      this.effect.node.setPosition(effectOffset.x, effectOffset.y);
      this.effect.repeat("effect");
    }
    this.removeListener(BtnEventType.OnTouchTap, this.onTap, this);
    if (clickFunc) this.addListener(BtnEventType.OnTouchTap, this.onTap, this);
  }

  protected _onColorChange(): void {}

  private onTap(): void {
    this.data.clickFunc?.();
  }
}
