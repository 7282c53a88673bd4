import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import type { ToyCell } from "./ToyItemComp";

/** Which toy shall a hero wear? */
@RefClass
export class ToySelectView extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0] });

  override skinName = "toyMain/prefabs/view/toySelectView";

  override addEvents(): void {
    this.listen(HeroArtifactModule.Ins, Event.ToyPutOnAndDown, this.close);
  }

  override updateView({ heroUuid: heroUUid }: { heroUuid: string }): void {
    const free = HeroArtifactModule.Ins.artifactList.filter((toy) => !toy.heroUuid).map(HeroArtifactLoader.of);
    const stars = ({ config }: HeroArtifactLoader): number => config?.sectionLevel ?? 0;
    free.sort((a, b) => b.color - a.color || stars(b) - stars(a));
    this.ui.list.replaceAll(free.map((loader): ToyCell => ({ toyInfo: loader.originData!, heroUUid })));
  }
}
