import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { treasureRows } from "./treasureRows";

interface Choice {
  treasure: Magical;
  /** Uuid of the hero who wears it. */
  wearerUuid: string | undefined;
  select(): void;
}

@RefClass
export class MagicalSelectPanelItem extends bind(BaseComponent<Choice>, {
  baseItemNode: BaseItem,
  cardBtn: GameButton,
  magicalName: GameLabel,
  wearerName: GameLabel,
  attrList: ListView,
  selectBtn: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.selectBtn, () => this.data.select());
    this.onPress(this.ui.cardBtn, () =>
      openScreen("MagicalDetailPanel", { myMagicalUuid: this.data.treasure.uuid, notShowOperateBtn: true }),
    );
  }

  override setData(choice: Choice): void {
    super.setData(choice);
    const { treasure, wearerUuid } = choice;
    const { baseItemNode, magicalName, wearerName, attrList } = this.ui;
    const loader = MagicalDataLoader.of(treasure);
    const wearer = HeroModule.Ins.getHero(wearerUuid);
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    UIUtils.showName(magicalName, loader);
    wearerName.string = wearer ? i18n`${HeroDataLoader.of(wearer).name}佩戴中` : "";
    attrList.dataProvider = treasureRows(treasure).base.slice(0, 2);
  }
}

/** Chooses the treasure that a hero wears. */
@RefClass
export class MagicalSelectPanel extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0] });

  override skinName = "magical/prefabs/magicalSelectPanel";
  protected heroUuid = "";

  override addEvents(): void {
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, () => this.ui.list.replaceAll(this.choices));
  }

  override updateView({ heroUuid = "" }: { heroUuid?: string }): void {
    this.heroUuid = heroUuid;
    this.ui.list.dataProvider = this.choices;
  }

  /** Treasures without a wearer first, then by quality, star and level. */
  private get choices(): Choice[] {
    const choices = MagicalModule.Ins.wearable.map((treasure): Choice => {
      return { treasure, wearerUuid: this.wearerOf(treasure), select: () => this.wear(treasure) };
    });
    return ranked(choices.filter(({ wearerUuid }) => wearerUuid !== this.heroUuid), ({ treasure, wearerUuid }) => {
      const { color, starLevel, level } = MagicalDataLoader.of(treasure);
      return [Number(!!wearerUuid), -color, -starLevel, -level];
    });
  }

  protected wearerOf({ heroUuid }: Magical): string | undefined {
    return heroUuid;
  }

  protected wear({ uuid }: Magical): void {
    const { heroUuid } = this;
    const isDone = (): boolean => MagicalModule.Ins.getHeroMagical(heroUuid)?.uuid === uuid;
    this.whenDone(MagicalProxy.Ins.PutOnMagicalRequest({ uuid, heroUuid }), isDone, () => this.close());
  }
}
