import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { MagicalModule } from "../magical/MagicalModule";
import { NoticeType } from "../notice/NoticeType";
import { chooseTarget, TreasureTarget } from "../toyTransform/Targets";
import { ToyTransformView } from "../toyTransform/ToyTransformView";
import { HeroTransformModule } from "./HeroTransformModule";
import { HeroTransformView } from "./HeroTransformView";

export enum TransformSubViewType {
  HeroTransform = 0,
  ToyTransform = 1,
}

const { HeroTransform, ToyTransform } = TransformSubViewType;

/** Transforms heroes, and reforms toys. */
@RefClass
export class TransformMainView extends bind(BaseView, {
  tabBar: TabBarComponent,
  stack: ViewStackComponent,
  btn_help: HelpButtonComponent,
}) {
  static override demo(): { subViewType: TransformSubViewType } {
    ToyTransformView.demo();
    return { subViewType: ToyTransform };
  }

  override skinName = "heroTransform/prefabs/transformMainView";
  override isOpaque = true;

  /** A given treasure is selected for reforming. */
  override updateView({ treasure, subViewType }: { treasure?: Magical; subViewType?: TransformSubViewType } = {}): void {
    if (treasure) chooseTarget(new TreasureTarget(treasure));
    const { tabBar, stack, btn_help } = this.ui;
    const hasHeroes = HeroTransformModule.Ins.checkIsOpenTransform();
    const hasToys = HeroArtifactModule.Ins.checkIsOpenTransform() || MagicalModule.Ins.checkIsOpenTransform();
    tabBar.node.active = hasHeroes && hasToys;
    const pages = [
      { text: "狗将", notice: NoticeType.HeroTransform, view: HeroTransformView, help: "HeroTransform" },
      { text: "玩具", notice: NoticeType.EnergyTransform, view: ToyTransformView, help: "HeroArtifactUpSection" },
    ] as const;
    const defaultType = treasure || !hasHeroes ? ToyTransform : HeroTransform;
    tabPages(tabBar, stack, pages, subViewType ?? defaultType, ({ help }) => {
      btn_help.module = help;
    });
  }
}
