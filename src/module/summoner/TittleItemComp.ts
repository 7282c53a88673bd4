import { LabelColorGradualEffect } from "@/component/effects/LabelColorGradualEffect";
import { SummonerTitleLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

/** The badge of a title, wherever one is shown. */
@RefClass
export class TittleItemComp extends bind(BaseComponent, { spine: GameSpine, icon: GameSprite, title: GameLabel, xingxing_eff: GameSpine }) {
  setCode(code: number): void {
    this.setConfig(SummonerTitleLO.get(code));
  }

  /** Without `isLively` it's only a picture; without `isColoured` the name is plain. */
  setConfig(row: SummonerTitleLO | null, isLively = true, isColoured = isLively): void {
    const { spine, icon, title, xingxing_eff } = this.ui;
    const { titleSpine = "", titleIcon, Name = "", colorType } = row ?? {};
    const model = isLively ? titleSpine : "";
    const colours = (colorType ?? []) as string[];
    const [beginColor = "", endColor = beginColor] = colours;
    const gradient = title.getComponent(LabelColorGradualEffect)!;
    title.string = i18n(Name);
    gradient.enabled = isColoured && !!beginColor && colours.length <= 2;
    if (gradient.enabled) {
      gradient.beginColor = parseColor(beginColor);
      gradient.endColor = parseColor(endColor);
    }
    xingxing_eff.node.active = spine.node.active = !!model;
    icon.node.active = !model;
    icon.source = !model && titleIcon ? ResPathUtils.getShuzhiPath(titleIcon) : "";
    const name = model.split("/").at(-1)!;
    spine.source = model && ResPathUtils.getShuzhiPath(`${model}/${name}`);
    if (!model) return;
    spine.repeat(name);
    xingxing_eff.repeat("glitter");
  }
}
