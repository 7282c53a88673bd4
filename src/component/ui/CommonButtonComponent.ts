import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GameButton } from "@/extension/game/GameButton";
import { type GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { RefClass } from "@/extension/basecore/ClassUtils";

const PICTURES: Partial<Record<BTN_COLOR, string>> = {
  [BTN_COLOR.YELLOW]: "common_bth_daanhuang",
  [BTN_COLOR.GREEN]: "common_bth_daanlv",
  [BTN_COLOR.BLUE]: "common_bth_daanlan",
  [BTN_COLOR.RED]: "common_bth_daanhong",
  [BTN_COLOR.PURPLE]: "common_bth_daanzi",
  [BTN_COLOR.ORANGE]: "common_bth_daancheng",
  [BTN_COLOR.GRAY]: "common_bth_daanhui",
};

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

  set color(value: BTN_COLOR) {
    const sprite = this.getComponent(GameSprite);
    const name = PICTURES[value];
    if (sprite && name) sprite.source = `resources/new_ui/common/btn/${name}`;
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
