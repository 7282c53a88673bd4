import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import type { ToyCell } from "./ToyItemComp";
import { sortByQuality } from "./toyRows";

/** Dialog to choose the toy that a hero wears. */
@RefClass
export class ToySelectView extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0] });

  override skinName = "toyMain/prefabs/view/toySelectView";
  private heroUuid = "";
  /** Uuid of the toy that the hero wears, as last drawn. */
  private previousUuid: string | undefined;

  override addEvents(): void {
    this.listen(HeroArtifactModule.Ins, Event.ArtifactListUpdate, () => {
      const { heroUuid, wornUuid } = this;
      if (wornUuid && wornUuid !== this.previousUuid) this.close();
      else this.updateView({ heroUuid });
    });
  }

  private get wornUuid(): string | undefined {
    return HeroArtifactModule.Ins.getHeroArtifact(this.heroUuid)?.uuid;
  }

  override updateView({ heroUuid }: { heroUuid: string }): void {
    this.heroUuid = heroUuid;
    this.previousUuid = this.wornUuid;
    const freeToys = sortByQuality(HeroArtifactModule.Ins.artifactList.filter((toy) => !toy.heroUuid));
    this.ui.list.replaceAll(freeToys.map((toyInfo): ToyCell => ({ toyInfo, heroUUid: heroUuid, isNotShowBaptize: true })));
  }
}
