import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** A button below a list, such as that of a ranking or of a card that opens the rows. */
export interface PageButton {
  caption: string;
  color?: BTN_COLOR;
  tap(): void;
}

@RefClass
export class PageButtonItem extends BaseComponent<PageButton> {
  private get button(): CommonButtonComponent {
    return this.getComponent(CommonButtonComponent)!;
  }

  override onEnable(): void {
    this.onPress(this.button, () => this.data.tap());
  }

  override setData(data: PageButton): void {
    super.setData(data);
    Object.assign(this.button, { string: data.caption, color: data.color ?? BTN_COLOR.YELLOW });
  }
}
