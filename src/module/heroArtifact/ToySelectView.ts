import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { HeroArtifactPutOn_HeroArtifact_C2S } from "@/proxy/proto/HeroArtifactProto";
import { isReplyAbout } from "@/proxy/proxy";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import type { ToyCell } from "./ToyItemComp";
import { sortByQuality } from "./toyRows";

/** Dialog to choose the toy that a hero wears. */
@RefClass
export class ToySelectView extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0] });

  override skinName = "toyMain/prefabs/view/toySelectView";
  private wearer = { heroUuid: "" };
  /** Uuid of the toy that the hero wore as the dialog opened. */
  private previousUuid: string | undefined;

  override initRunData(wearer: { heroUuid: string }): void {
    this.wearer = wearer;
    this.previousUuid = this.wornUuid;
  }

  private get wornUuid(): string | undefined {
    return HeroArtifactModule.Ins.getHeroArtifact(this.wearer.heroUuid)?.uuid;
  }

  override addEvents(): void {
    this.listen(HeroArtifactModule.Ins, Event.ToyPutOnAndDown, () => {
      if (isReplyAbout<HeroArtifactPutOn_HeroArtifact_C2S>({ heroUuid: this.wearer.heroUuid })) this.close();
      else this.updateView(this.wearer);
    });
    this.onLateReply(() => {
      if (this.wornUuid !== this.previousUuid) this.close();
    });
  }

  override updateView({ heroUuid: heroUUid }: { heroUuid: string }): void {
    const freeToys = sortByQuality(HeroArtifactModule.Ins.artifactList.filter((toy) => !toy.heroUuid));
    this.ui.list.replaceAll(freeToys.map((toyInfo): ToyCell => ({ toyInfo, heroUUid, isNotShowBaptize: true })));
  }
}
