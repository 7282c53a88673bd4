import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../common/openScreen";
import { HeroDataLoader } from "../HeroEntity";
import { HeroModule } from "../HeroModule";

interface Open {
  heroUuid: string;
}

/** Is a hero to be replaced, or just to leave? */
@RefClass
export class HeroChangePutDownPanel extends bind(BasePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lossLessChangeBtn: CommonButtonComponent,
  putDownBtn: CommonButtonComponent,
}) {
  static override readonly demo = (): Open => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0]! });
  override skinName = "hero/prefabs/heroChangePutDownPanel";
  private heroUuid = "";

  override addEvents(): void {
    // Who leaves is decided beside who could take over.
    for (const button of [this.ui.lossLessChangeBtn, this.ui.putDownBtn]) {
      this.listen(button, BtnEventType.OnTouchTap, () => {
        openScreen("HeroSelectView", { originUuid: this.heroUuid });
        this.close();
      });
    }
  }

  override updateView({ heroUuid }: Open): void {
    this.heroUuid = heroUuid;
    const hero = HeroModule.Ins.getHero(heroUuid);
    if (!hero) return this.close();
    const loader = HeroDataLoader.of(hero);
    this.ui.item.data = loader;
    this.ui.lb_name.string = loader.name;
  }
}
