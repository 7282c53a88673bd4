import { RefClass } from "@/extension/basecore/ClassUtils";
import { BattleBaseModel } from "./BattleBaseModel";

/** A trainer beside the heroes. */
@RefClass
export class BattleSummonerModel extends BattleBaseModel {
  override onDataChanged(): void {
    super.onDataChanged();
    const { model, data } = this;
    if (model) Object.assign(model.node, { scaleX: data.modelScale * data.direction, scaleY: data.modelScale });
  }
}
