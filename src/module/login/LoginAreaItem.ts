import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { AreaStyle } from "./serverAreas";

export interface AreaData {
  name: string;
  isSelect: boolean;
  style?: AreaStyle;
}

/** A group of servers in the picker. */
@RefClass
export class LoginAreaItem extends bind(GameButton, { img_bg: Node, img_bg2: GameSprite, icon_selected: Node, lb_name: GameLabel }) {
  index = 0;

  set data({ name, isSelect, style }: AreaData) {
    const { img_bg, img_bg2, icon_selected, lb_name } = this.ui;
    const isSub = style === AreaStyle.SubArea;
    lb_name.string = i18n(name);
    img_bg.active = !isSub && !isSelect;
    icon_selected.active = !isSub && isSelect;
    img_bg2.node.active = isSub;
    img_bg2.source = `login/new_ui/login/ui/common_btn_yqan${isSelect ? 1 : 2}`;
    const groupHeight = isSelect ? 100 : 90;
    this.node.height = isSub ? 56 : groupHeight;
  }
}
