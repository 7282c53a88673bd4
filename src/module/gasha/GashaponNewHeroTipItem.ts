import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";

/** A portrait and the hero whom it shows. */
export type ShowcaseEntry = readonly [picture: string, code: number | string];

/** A new hero of the showcase. A tap shows the details. */
@RefClass
export class GashaponNewHeroTipItem extends BaseComponent<{ info: ShowcaseEntry }> {
  override onEnable(): void {
    this.onPress(this, this.showHero);
  }

  override setData(data: { info: ShowcaseEntry }): void {
    super.setData(data);
    const [picture] = data.info;
    this.getComponent(GameSprite)!.source = ResPathUtils.getShuzhiPath(picture);
  }

  private showHero(): void {
    const [, code] = this.data.info;
    EntityDataLoader.Ins.getDataLoader({ type: Entity.EEntityTypeHero, code: Number(code), num: 1 })?.showDetails();
  }
}
