import { BaseItem } from "@/component/ui/item/BaseItem";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { EHeroEventType } from "../../hero/EHeroEventType";
import { HeroDataLoader } from "../../hero/HeroEntity";
import { HeroModule } from "../../hero/HeroModule";
import { attrChanges, striped } from "../../hero/items/HeroUpgradeAttrItem";
import { growthOf } from "../../hero/views/successViews";
import { ActivityModule, ActivityModuleEventType, type Operation } from "../ActivityModule";

interface PreviewOpen {
  oldInfo: Hero;
  hid?: number;
  uuid?: string;
  /** Only the first entry is the price. */
  cost: readonly Triple[];
  /** Asks the server for the preview. */
  c2s?: Operation;
}

export const canAfford = (cost: readonly Triple[]): boolean => EntityDataLoader.Ins.checkEnough(cost.slice(0, 1));

/** Previews a conversion. The opener is notified when the player agrees. */
@RefClass
export class ActView412TransformPreview extends bind(BasePanel, {
  oldItem: BaseItem, lb_oldName: GameLabel, newItem: BaseItem, lb_newName: GameLabel, gp_newHero: Node,
  oldStars: HeroStarComponent, newStars: HeroStarComponent, rows: ListView, btn_preview: ColorCostBtnComponent,
}) {
  static override readonly demo = (): PreviewOpen => ({ oldInfo: growthOf(1005, {})().oldHero, cost: [[1, 1, 500]] });

  override skinName = "activity/prefabs/views/412/ActView412TransformPreview";
  protected color = BTN_COLOR.PURPLE;
  protected open!: PreviewOpen;
  private pair: { oldHero: Hero; newHero: Hero } | undefined;

  protected get notEnoughText(): string {
    return i18n("货币不足");
  }

  /** Returns the hero as it is before the conversion. `sentHero` is what the server says. */
  protected previousHero(sentHero: Hero | undefined): Hero {
    return sentHero ?? this.open.oldInfo;
  }

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.HeroPreview, (_event, [heroes]) => this.show([...(heroes ?? [])]));
    this.onPress(this.ui.btn_preview, this.confirm);
  }

  override updateView(open: PreviewOpen): void {
    this.open = open;
    this.pair = undefined;
    const { btn_preview, rows } = this.ui;
    btn_preview.color = this.color;
    btn_preview.cost = open.cost.slice(0, 1);
    btn_preview.string = i18n("转 换");
    this.draw(open.oldInfo, open.oldInfo);
    rows.dataProvider = striped(attrChanges(open.oldInfo, open.oldInfo)).map((row) => ({ ...row, needHide: true }));
    if (open.c2s) ActivityModule.Ins.doCommonOperation(open.c2s);
  }

  private show(heroes: readonly Hero[]): void {
    const [newHero, sentOldHero] = heroes;
    const { jsonArgs: request = "" } = this.open.c2s ?? {};
    // A preview that was requested for other heroes may come late.
    const isForOthers = heroes.every(({ uuid = "" }) => HeroModule.Ins.getHero(uuid) && !request.includes(uuid));
    if (!newHero || isForOthers) return;
    const oldHero = this.previousHero(sentOldHero);
    this.pair = { oldHero, newHero };
    this.draw(oldHero, newHero);
    this.ui.rows.dataProvider = striped(attrChanges(oldHero, newHero)).map((row) => ({ ...row, runs: true }));
  }

  private draw(oldHero: Hero, newHero: Hero): void {
    const { oldItem, lb_oldName, newItem, lb_newName, gp_newHero, oldStars, newStars } = this.ui;
    oldStars.data = HeroDataLoader.of(oldHero).starInfo();
    newStars.data = HeroDataLoader.of(newHero).starInfo();
    oldItem.loader = HeroDataLoader.of(oldHero);
    lb_oldName.string = HeroModule.Ins.getAvatorFromCode(oldHero.code)?.name ?? "";
    newItem.loader = HeroDataLoader.of(newHero);
    lb_newName.string = HeroModule.Ins.getAvatorFromCode(newHero.code)?.name ?? "";
    gp_newHero.opacity = newStars.node.opacity = this.pair ? 255 : 0;
  }

  private confirm(): void {
    const { pair } = this;
    if (!pair) return;
    if (!canAfford(this.open.cost)) return PopMgr.Ins.show(this.notEnoughText);
    this.close();
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.UPDATA_ACT412_Trans_Success, pair);
  }
}

@RefClass
export class ActView419Transfrom extends ActView412TransformPreview {
  protected override color = BTN_COLOR.YELLOW;

  protected override get notEnoughText(): string {
    return i18n("道具不足");
  }

  protected override previousHero(): Hero {
    return this.open.oldInfo;
  }
}
