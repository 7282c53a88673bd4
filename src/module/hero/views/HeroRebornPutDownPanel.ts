import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { HeroRollbackType_Hero_Enum as Rollback } from "@/proxy/proto/HeroProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { EHeroEventType } from "../EHeroEventType";
import type { IFormationSelecter } from "../formationSelecter/IFormationSelecter";
import { HeroModule } from "../HeroModule";

interface RebornData {
  heroUuid: string;
  host?: IFormationSelecter;
}

/** Asks whether a hero that leaves a team should be reset, which gives back what it has cost. */
@RefClass
export class HeroRebornPutDownPanel extends bind(BasePanel, {
  rewardList: ListView,
  putDownBtn: CommonButtonComponent,
  rebornBtn: CommonButtonComponent,
}) {
  static override demo(): RebornData {
    return { heroUuid: HeroModule.Ins.uuidListOnPos[0]! };
  }

  override skinName = "hero/prefabs/heroRebornPutDownPanel";
  private data!: RebornData;

  override addEvents(): void {
    const { putDownBtn, rebornBtn } = this.ui;
    this.onPress(putDownBtn, () => this.decide(EHeroEventType.NormalPutDown));
    this.onPress(rebornBtn, () => this.decide(EHeroEventType.RebornPutDown));
  }

  override updateView(data: RebornData): void {
    this.data = data;
    const { rewardList } = this.ui;
    rewardList.dataProvider = [];
    HeroProxy.Ins.HeroRollbackPreviewRequest({ uuid: data.heroUuid, type: Rollback.Level }, [
      ({ rewardPreview }) => {
        rewardList.dataProvider = [...(rewardPreview?.rewards ?? [])];
      },
    ]);
  }

  private decide(event: EHeroEventType): void {
    const { heroUuid, host } = this.data;
    HeroModule.Ins.dispatchEvent(event, heroUuid, undefined, host);
    this.close();
  }
}
