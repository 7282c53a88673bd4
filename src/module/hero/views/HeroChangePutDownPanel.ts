import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../common/openScreen";
import { HeroDataLoader } from "../HeroEntity";
import { HeroModule } from "../HeroModule";

interface PutDownData {
  heroUuid: string;
}

/** Asks whether a hero should be replaced or just leave the team. */
@RefClass
export class HeroChangePutDownPanel extends bind(BasePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_tips: GameRichText,
  lossLessChangeBtn: CommonButtonComponent,
  putDownBtn: CommonButtonComponent,
}) {
  static override readonly demo = (): PutDownData => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0]! });
  override skinName = "hero/prefabs/heroChangePutDownPanel";
  private heroUuid = "";

  override addEvents(): void {
    const { lossLessChangeBtn, putDownBtn } = this.ui;
    this.onPress(lossLessChangeBtn, () => {
      openScreen("HeroSelectView", { originUuid: this.heroUuid });
      this.close();
    });
    this.onPress(putDownBtn, () => {
      openScreen("HeroChangePutDownConfirmPanel", { heroUuid: this.heroUuid });
      this.close();
    });
  }

  override updateView({ heroUuid }: PutDownData): void {
    this.heroUuid = heroUuid;
    const hero = HeroModule.Ins.getHero(heroUuid);
    if (!hero) return this.close();
    const loader = HeroDataLoader.of(hero);
    this.ui.item.data = loader;
    this.ui.lb_name.string = loader.name;
    this.ui.lb_tips.string = i18n`对狗将${`<color=#ff8d86>${loader.name}</color>`}进行如下操作`;
  }
}

/** Asks for confirmation. The hero then leaves in `HeroSelectView`, with or without a successor. */
@RefClass
export class HeroChangePutDownConfirmPanel extends bind(BasePanel, {
  btn_cancel: CommonButtonComponent,
  btn_confirm: CommonButtonComponent,
}) {
  static override readonly demo = HeroChangePutDownPanel.demo;
  override skinName = "hero/prefabs/heroChangePutDownConfirmPanel";
  private heroUuid = "";

  override addEvents(): void {
    this.onPress(this.ui.btn_cancel, this.close);
    this.onPress(this.ui.btn_confirm, () => {
      openScreen("HeroSelectView", { originUuid: this.heroUuid });
      this.close();
    });
  }

  override updateView({ heroUuid }: PutDownData): void {
    this.heroUuid = heroUuid;
  }
}
