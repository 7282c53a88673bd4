import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { hasEntries } from "./followedToys";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactModule } from "./HeroArtifactModule";
import { ToyDetailView } from "./ToyDetailView";
import { sortByQuality } from "./toyRows";

interface Candidate {
  toy: Toy;
  /** Whether neither toy has an entry. */
  isGrey: boolean;
  choose(): void;
}

/** A toy to exchange entries with. */
@RefClass
export class ToyBaptizeExchangeSelectViewItem extends bind(BaseComponent<Candidate>, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_level: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { item, lb_name, lb_level } = this.ui;
    const { toy, isGrey } = candidate;
    this.getComponent(GameButton)!.enabled = !isGrey;
    const loader = HeroArtifactDataLoader.of(toy);
    Object.assign(item, { isShowNumLabel: false, isShowLevelLabel: false, touchEnable: false });
    UIUtils.setGrey(item.node, isGrey);
    item.loader = loader;
    UIUtils.showName(lb_name, loader);
    lb_level.string = toy.level ? `+${toy.level}` : "";
  }
}

interface ToySelectData {
  exchangeTarget: string;
  onChooseToy(uuid: string): void;
}

/** Dialog to choose the toy with which another one exchanges its entries. */
@RefClass
export class ToyBaptizeExchangeSelectView extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = (): ToySelectData => ({
    exchangeTarget: HeroArtifactModule.Ins.artifactList.findLast(hasEntries)?.uuid ?? "",
    onChooseToy: () => undefined,
  });

  override skinName = "toyMain/prefabs/view/toyBaptizeExchangeSelectView";

  override updateView({ exchangeTarget, onChooseToy }: ToySelectData): void {
    const module = HeroArtifactModule.Ins;
    const target = module.getArtifact(exchangeTarget);
    const choose = ({ uuid = "" }: Toy): void => {
      onChooseToy(uuid);
      this.close();
    };
    const targetHasEntries = !!target && hasEntries(target);
    const partners = module.artifactList.filter(({ uuid = "" }) => uuid !== exchangeTarget && module.isArtifactCanBaptize(uuid));
    const candidates = sortByQuality(partners).map((toyInfo): Candidate => ({
      toy: toyInfo,
      isGrey: !targetHasEntries && !hasEntries(toyInfo),
      choose: () => openScreen(ToyDetailView, { toyInfo, isShowUpStar: false, isShowSelfBtn: true, cb: choose }),
    }));
    this.ui.list.replaceAll(candidates.sort((a, b) => Number(a.isGrey) - Number(b.isGrey)));
  }
}
