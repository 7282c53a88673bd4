import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";

const RULES =
  "1.选择狗将出战后，本轮闯关将不可以更改\n2.选择狗将出战后，狗将的所有属性数据将被锁定场外更改属性将不会生效\n3.深渊迷宫探索过程中，本层内狗将的血量为继承\n4.狗将全部阵亡后，无法继续进探索迷宫\n5.点击阵亡的狗将可进行复活已阵亡狗将";

/** Shows the rules of the maze before the run begins. */
@RefClass
export class TipsView extends bind(BasePanel, { noBtn: CommonButtonComponent, yesBtn: CommonButtonComponent, contentLable: GameLabel }) {
  override skinName = "MineClearance/prefabs/tips_view";

  override addEvents(): void {
    this.onPress(this.ui.noBtn, this.close);
    this.onPress(this.ui.yesBtn, () => void AbyssMazeProxy.Ins.StartGameRequest({ layer: 1 }));
  }

  override updateView(): void {
    this.ui.contentLable.string = i18n(RULES);
  }
}
