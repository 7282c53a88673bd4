import { GameButton } from "@/extension/game/GameButton";
import { type GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { RefClass } from "@/extension/basecore/ClassUtils";

const TONES = {
  yellow: "common_bth_daanhuang",
  green: "common_bth_daanlv",
  blue: "common_bth_daanlan",
  red: "common_bth_daanhong",
  purple: "common_bth_daanzi",
  orange: "common_bth_daancheng",
  grey: "common_bth_daanhui",
} as const;
export type ButtonTone = keyof typeof TONES;

export interface ButtonData {
  icon?: string;
  text?: string;
  clickFunc?: () => void;
}

/** The common coloured button with its caption and icon. */
@RefClass
export class CommonButtonComponent extends GameButton {
  label: GameLabel | null = null;
  icon: GameSprite | null = null;
  private data: ButtonData = {};

  get text(): string {
    return this.label?.string ?? "";
  }

  set text(value: string) {
    if (this.label) this.label.string = value;
  }

  set tone(value: ButtonTone) {
    const sprite = this.getComponent(GameSprite);
    if (sprite) sprite.source = `resources/new_ui/common/btn/${TONES[value]}`;
  }

  setData(data: ButtonData): void {
    this.data = data;
    if (data.text !== undefined) this.text = data.text;
    if (this.icon) this.icon.source = data.icon ?? "";
    this.removeListener(BtnEventType.OnTouchTap, this.onTap, this);
    this.addListener(BtnEventType.OnTouchTap, this.onTap, this);
  }

  private onTap(): void {
    this.data.clickFunc?.();
  }
}
