import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import type { HeroArtifactNewUpStar_HeroArtifact_C2S } from "@/proxy/proto/HeroArtifactProto";
import { isReplyAbout } from "@/proxy/proxy";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { openScreen, stillHere } from "../common/openScreen";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType, HeroArtifactModule, type StarCost } from "./HeroArtifactModule";
import { starChanges, starSkills } from "./toyRows";

/** An item of the price, with the number that the player holds. */
@RefClass
export class ToyCostItem extends bind(BaseComponent<StarCost>, { item: BaseItem, lb_num: GameLabel }) {
  override setData(cost: StarCost): void {
    super.setData(cost);
    const { item, lb_num } = this.ui;
    const { type, code, num, held } = cost;
    item.isShowNumLabel = false;
    item.data = { type, code };
    lb_num.string = `${held}/${num}`;
    lb_num.node.color = held < num ? 0xff8d86 : 0x9df27a;
  }
}

/** Gains and price of a toy's next star. */
@RefClass
export class ToyUpStarView extends bind(BasePanel, {
  curItem: BaseItem,
  arrow: Node,
  nextItem: BaseItem,
  rows: ListView,
  skills: ListView,
  costs: ListView,
  lb_full: Node,
  btn_star: CommonButtonComponent,
}) {
  static override readonly demo = () => ({ toyInfo: HeroArtifactModule.Ins.artifactList[0] });

  override skinName = "toyMain/prefabs/view/toyUpStarView";
  private toy: Toy = {};
  /** Whether the player is still on the screen from which the star was bought. */
  private isHere = (): boolean => true;

  override addEvents(): void {
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.showCosts);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactListUpdate, this.showCosts);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ToyUpStar, (_event, [{ uuid }]) => {
      if (isReplyAbout<HeroArtifactNewUpStar_HeroArtifact_C2S>({ uuid: this.toy.uuid })) this.celebrate(uuid);
    });
    this.onPress(this.ui.btn_star, this.upStar);
    this.ui.btn_star.node.pays = true;
    // After a lost answer the toy may have its star already, and the next one has another price.
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ToysReloaded, (_event, [find]) => this.showToy(find(this.toy.uuid)?.uuid));
  }

  override updateView({ toyInfo }: { toyInfo: Toy }): void {
    this.toy = toyInfo;
    const loader = HeroArtifactDataLoader.of(toyInfo);
    const { config: row } = loader;
    if (!row) return this.close();
    const { curItem, arrow, nextItem, rows, skills, lb_full, btn_star } = this.ui;
    for (const item of [curItem, nextItem]) Object.assign(item, { isShowNumLabel: false, isShowNameLabel: true });
    curItem.loader = loader;
    nextItem.loader = HeroArtifactDataLoader.of({ code: row.nextCode });
    nextItem.node.active = arrow.active = btn_star.node.active = !!row.nextCode;
    lb_full.active = !row.nextCode;
    rows.dataProvider = starChanges(row);
    const codes = starSkills(row);
    skills.node.active = codes.length > 0;
    skills.dataProvider = codes.map((code) => ({ code }));
    this.showCosts();
  }

  private showCosts(): void {
    const costs = HeroArtifactModule.Ins.getUpStarCosts(this.toy);
    this.ui.costs.node.active = costs.length > 0;
    this.ui.costs.dataProvider = costs;
  }

  private upStar(): void {
    const { toy } = this;
    if (!UnlockMgr.Ins.checkPass(Feature.HeroArtifactUpStar, true).allow) return;
    if (!HeroArtifactModule.Ins.isArtifactCanUpStar(toy, true)) return;
    this.isHere = stillHere();
    HeroArtifactProxy.Ins.HeroArtifactNewUpStarRequest({ uuid: toy.uuid });
  }

  private celebrate(uuid = ""): void {
    if (this.isHere()) openScreen(ToyUpStarSuccessView, { toyInfo: this.toy });
    this.showToy(uuid);
  }

  private showToy(uuid = ""): void {
    const toyInfo = HeroArtifactModule.Ins.getArtifact(uuid);
    if (toyInfo) this.updateView({ toyInfo });
  }
}

/** Opened with the toy as it was before. */
@RefClass
export class ToyUpStarSuccessView extends GrowthSuccessView<{ toyInfo: Toy }> {
  static override readonly demo = { toyInfo: { code: 60000102 } };

  protected getContent({ toyInfo }: { toyInfo: Toy }): GrowthContent {
    const row = HeroArtifactLO.get(toyInfo.code ?? 0)!;
    const { starInfo } = HeroArtifactDataLoader.of({ code: row.nextCode });
    return {
      title: i18n("升星成功"),
      picture: ResPathUtils.getShuzhiPath(row.iconBig),
      name: row.name,
      stars: { ...starInfo, isBig: true },
      hasNewStar: true,
      rows: [{ name: i18n("星级"), leftAttr: row.sectionLevel, rightAttr: starInfo.starLevel, showBackground: true }, ...starChanges(row)],
      skills: starSkills(row).map((code) => ({ code })),
    };
  }
}
