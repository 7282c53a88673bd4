import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ReformStep } from "@/rules/reform";
import { openScreen } from "../common/openScreen";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { ToyDetailView } from "../heroArtifact/ToyDetailView";
import { MagicalDetailPanel } from "../magical/MagicalDetailPanel";
import { MagicalModule } from "../magical/MagicalModule";
import { type Material, type MaterialChoice, MaterialSelectPanel } from "../magical/MaterialSelectPanel";
import { NoticeType } from "../notice/NoticeType";
import { ToyTarget, TransformKind, type TransformTarget, TreasureTarget } from "./Targets";

const { Toy, Magical } = TransformKind;
export const CHOICE_TIPS = ["满星红色或者金色玩具方可进行改造", "满星红色神器方可进行改造"] as const;

interface Candidate {
  target: TransformTarget;
  /** Whether a hero wears it, so that it can't be chosen here. */
  isLocked: boolean;
  choose(): void;
}

@RefClass
export class ToyTransformSelectViewItem extends bind(BaseComponent<Candidate>, {
  item: BaseItem,
  lb_name: GameLabel,
  worn: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { target: { loader }, isLocked } = candidate;
    const { item, lb_name, worn } = this.ui;
    Object.assign(item, { isShowNumLabel: false, isShowLevelLabel: false, loader });
    UIUtils.showName(lb_name, loader);
    worn.active = isLocked;
    UIUtils.setBlack(item.node, isLocked);
  }
}

/** Options for choosing a toy or a treasure, with a tab for each kind. */
interface TransformChoice {
  /** By default the tab's name. */
  title?: string;
  /** The red dot of the treasures' tab. */
  notice?: number;
  candidates(kind: TransformKind): TransformTarget[];
  /** Text under the list, by kind. */
  tips: readonly [toy: string, treasure: string];
  /** Text for those that heroes wear, if they can't be chosen. */
  wornTips?: readonly [toy: string, treasure: string];
  onClick(target: TransformTarget): void;
}

/** Returns all toys or treasures, the best first. */
function allTargets(kind: TransformKind): TransformTarget[] {
  const targets = kind === Toy
    ? HeroArtifactModule.Ins.artifactList.map((toy) => new ToyTarget(toy))
    : MagicalModule.Ins.wearable.map((treasure) => new TreasureTarget(treasure));
  return targets.sort((a, b) => b.loader.color - a.loader.color || b.level - a.level || b.stage - a.stage || b.star - a.star);
}

/** Returns what can be transformed, or transformed further. */
export const transformable = (kind: TransformKind): TransformTarget[] =>
  allTargets(kind).filter(({ step, hasAllStars }) => hasAllStars && step !== ReformStep.Done);

/** Returns what has been transformed before; unworn ones come first. */
export const transformed = (kind: TransformKind): TransformTarget[] => {
  const targets = allTargets(kind).filter(({ level, stage }) => level > 0 || stage > 0);
  return [...targets.filter(({ record }) => !record.heroUuid), ...targets.filter(({ record }) => record.heroUuid)];
};

@RefClass
export class ToyTransformSelectView extends bind(BasePanel, {
  lb_title: GameLabel,
  tabBar: TabBarComponent,
  list: ScrollerListComponent,
  lb_tip: GameLabel,
}) {
  static override demo(): TransformChoice {
    const { MagicalTransformSelectViewTab: notice } = NoticeType;
    return { title: i18n("聚能改造"), notice, candidates: transformable, tips: CHOICE_TIPS, onClick: () => {} };
  }

  override skinName = "toyTransform/prefabs/toyTransformSelectView";
  private choice!: TransformChoice;

  override updateView(choice: TransformChoice): void {
    this.choice = choice;
    const { tabBar } = this.ui;
    const tabs = [
      ...(HeroArtifactModule.Ins.checkIsOpenTransform() ? [{ index: Toy, text: "玩具" }] : []),
      ...(MagicalModule.Ins.checkIsOpenTransform() ? [{ index: Magical, text: "神器", notice: choice.notice }] : []),
    ];
    tabBar.node.active = tabs.length > 1;
    tabBar.onItemSelectCallback = (kind) => this.show(kind);
    tabBar.data = tabs;
    tabBar.setIndex(tabs[0]?.index ?? Toy);
  }

  private show(kind: TransformKind): void {
    const { title, candidates, tips, wornTips } = this.choice;
    this.ui.lb_title.string = title ?? i18n(kind === Toy ? "玩具" : "神器");
    this.ui.lb_tip.string = i18n(tips[kind]);
    this.ui.list.dataProvider = candidates(kind).map((target): Candidate => {
      const isLocked = !!wornTips && !!target.record.heroUuid;
      return { target, isLocked, choose: () => (isLocked ? PopMgr.Ins.show(wornTips[kind]) : this.showDetail(target)) };
    });
  }

  private showDetail(target: TransformTarget): void {
    const choose = (): void => {
      this.choice.onClick(target);
      this.close();
    };
    if (target instanceof ToyTarget) openScreen(ToyDetailView, { toyInfo: target.record, isShowSelfBtn: true, cb: choose });
    else openScreen(MagicalDetailPanel, { myMagicalUuid: target.uuid, justShowSelectBtn: true, selectBtnCB: choose });
  }
}

interface Materials extends MaterialChoice {
  target: TransformTarget;
}

/** Chooses the toys or treasures that a break uses up. The choice has to be confirmed. */
@RefClass
export class MagicTranSelectView extends bind(MaterialSelectPanel<Materials>, { btn_sure: CommonButtonComponent }) {
  static override demo(): Materials {
    const target = transformed(Toy)[0]!;
    return { target, chooseMap: new Set(), needNum: 2, onMapUpdate: () => {} };
  }

  override skinName = "toyTransform/prefabs/magicTranSelectView";

  override addEvents(): void {
    this.onPress(this.ui.btn_sure, () => {
      this.choice.onMapUpdate(this.choice.chooseMap);
      this.close();
    });
  }

  protected override choose(choice: Materials): void {
    this.updateView(choice);
  }

  protected materials = ({ target }: Materials): Material[] => target.materials;
  protected override count = ({ target, chooseMap }: Materials): string => target.countText(chooseMap.size);
}
