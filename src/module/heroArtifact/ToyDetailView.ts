import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { SkillBaseLO } from "@/config/battle";
import type { Triple } from "@/config/table";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Layout } from "@/engine/components/Layout";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import type { HeroArtifactPutOn_HeroArtifact_C2S } from "@/proxy/proto/HeroArtifactProto";
import { isReplyAbout } from "@/proxy/proxy";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { ownRows } from "@/rules/rows";
import { toySkills, transformAttrs } from "@/rules/toys";
import { plainAttrRows } from "../common/attributes";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { hasEntries, isReplyAboutToy, rolledToy } from "./followedToys";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import { entryAttr } from "./ToyAttrComp";
import { favouriteHeroName, hasExtraBonus, toyAttrs, type ToyContext } from "./toyRows";
import { ToySkillComp } from "./ToySkillComp";

export interface ToyDetail extends ToyContext {
  /** Code of a toy in the handbook, which has no record. */
  toyCode?: number;
  isShowUpStar?: boolean;
  isNotShowBaptize?: boolean;
  /** Whether to show a button that selects the toy. */
  isShowSelfBtn?: boolean;
  cb?(toy: Toy): void;
  /** Offer of an activity's exchange: the id of the goods, and their price. */
  sale?: { id: number; costs: readonly Triple[] };
}

const COLORS = { active: 0xf2e07d, idle: 0x898989 };

/** Details of a toy, with its bonuses for the hero who wears it. */
@RefClass
export class ToyDetailView extends bind(BasePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_desc: GameLabel,
  attrs: ListView,
  lb_hero: GameLabel,
  exAttrs: ListView,
  lb_transform: GameLabel,
  transform: ListView,
  lb_entries: Node,
  entries: ListView,
  skill: ToySkillComp,
  buttons: Layout,
  btn_self: CommonButtonComponent,
  btn_baptize: CommonButtonComponent,
  btn_wear: CommonButtonComponent,
  btn_off: CommonButtonComponent,
  btn_change: CommonButtonComponent,
  btn_star: CommonButtonComponent,
  btn_buy: ColorCostBtnComponent,
}) {
  static override demo(): ToyDetail {
    const toyInfo = HeroArtifactModule.Ins.artifactList.find((toy) => toy.heroUuid && hasEntries(toy));
    return { toyInfo, heroUUid: toyInfo?.heroUuid, isShowUpStar: true };
  }

  override skinName = "toyMain/prefabs/view/toyDetailView";
  private detail!: ToyDetail;

  override addEvents(): void {
    const { btn_wear, btn_off, btn_change, btn_star, btn_baptize, btn_self } = this.ui;
    const module = HeroArtifactModule.Ins;
    this.listen(module, Event.ToyPutOnAndDown, () => {
      if (isReplyAbout<HeroArtifactPutOn_HeroArtifact_C2S>({ uuid: this.toy.uuid }, { heroUuid: this.detail.heroUUid })) this.close();
    });
    this.listen(module, Event.ToyUpStar, (_event, [{ uuid }]) => this.updateToy(uuid));
    this.listen(module, Event.HeroArtifactBaptizeRResponse, (_event, [reply]) => this.updateToy(rolledToy(reply.heroArtifactList)?.uuid));
    this.listen(module, Event.HeroArtifactBaptizeExchangeRResponse, (_event, [, uuid]) => {
      if (!this.updateToy(uuid)) this.close();
    });
    this.listen(module, Event.ToysReloaded, (_event, [find]) => this.updateToy(find(this.toy.uuid)?.uuid));
    this.onPress(btn_wear, () =>
      this.closeOnceDone(HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: this.toy.uuid, heroUuid: this.detail.heroUUid })),
    );
    this.onPress(btn_off, () => this.closeOnceDone(HeroArtifactProxy.Ins.HeroArtifactPutDownRequest({ uuid: this.toy.uuid })));
    this.onPress(btn_self, () => {
      this.detail.cb?.(this.toy);
      this.close();
    });
    this.onPress(btn_baptize, () => {
      if (!UnlockMgr.Ins.checkPass(Feature.HeroArtifactBaptize, true).allow) return;
      openScreen("ToyBaptizeView", { uuid: this.toy.uuid });
      this.close();
    });
    this.onPress(btn_change, () => {
      openScreen("ToySelectView", { heroUuid: this.detail.heroUUid! });
      this.close();
    });
    this.onPress(this.ui.btn_buy, this.buyToyInActview122);
    this.onPress(btn_star, () => openScreen("ToyUpStarView", { toyInfo: this.toy }));
  }

  /** Closes the panel once the hero wears another toy, or none, even if the answer is lost. */
  private closeOnceDone(request: SentRequest): void {
    const { heroUUid = "" } = this.detail;
    const wornUuid = (): string | undefined => HeroArtifactModule.Ins.getHeroArtifact(heroUUid)?.uuid;
    const previousUuid = wornUuid();
    this.whenDone(request, () => wornUuid() !== previousUuid, () => this.close());
  }

  private buyToyInActview122(): void {
    const { sale } = this.detail;
    this.close();
    if (sale) HeroArtifactModule.Ins.dispatchEvent(Event.BuyToyInActView122, sale.id);
  }

  private get toy(): Toy {
    return this.detail.toyInfo ?? { code: this.detail.toyCode };
  }

  /** Shows the toy's new record after a reply. Replies about other toys don't change which one is shown. Returns false if it's gone. */
  private updateToy(uuid: string | undefined): boolean {
    const hasMoved = isReplyAboutToy(this.toy.uuid);
    const toyInfo = HeroArtifactModule.Ins.getArtifact(hasMoved ? uuid : this.toy.uuid);
    if (toyInfo) this.updateView({ ...this.detail, toyInfo });
    return !!toyInfo || !hasMoved;
  }

  override updateView(detail: ToyDetail): void {
    this.detail = detail;
    const { toy } = this;
    const loader = HeroArtifactDataLoader.of(toy);
    const { config: row } = loader;
    if (!row) return this.close();
    const { item, lb_name, lb_desc, attrs, lb_transform, transform, lb_entries, entries, lb_hero, exAttrs, skill } = this.ui;
    item.isShowNumLabel = false;
    item.loader = loader;
    UIUtils.showName(lb_name, loader);
    lb_desc.string = loader.desc;
    const bonuses = toyAttrs(row);
    attrs.dataProvider = bonuses.attrs;
    const transformBonuses = transformAttrs(toy, ownRows);
    transform.dataProvider = plainAttrRows(transformBonuses);
    transform.node.active = lb_transform.node.active = transformBonuses.length > 0;
    lb_transform.string = i18n`改造属性 Lv.${toy.level ?? 0}`;
    const filledSlots = [...(toy.baptizeAttr ?? [])].filter(([_slot, { attrCode }]) => attrCode).sort(([a], [b]) => a - b);
    entries.dataProvider = filledSlots.map(([_slot, entry]) => entryAttr(entry));
    entries.node.active = lb_entries.active = filledSlots.length > 0;
    const isActive = hasExtraBonus(detail);
    const colour = isActive ? COLORS.active : COLORS.idle;
    const favourite = favouriteHeroName(row);
    lb_hero.node.active = !!favourite;
    lb_hero.string = i18n`属性激活限定：${favourite}`;
    exAttrs.node.active = bonuses.exAttrs.length > 0;
    exAttrs.dataProvider = bonuses.exAttrs.map((attr) => ({ ...attr, typeTxtColor: colour, valueTxtColor: colour }));
    skill.data = { skill: bonuses.skill && SkillBaseLO.get(toySkills(toy, ownRows).at(-1)!), unlock: isActive };
    this.showButtons();
  }

  private showButtons(): void {
    const { toy, detail: { heroUUid, teamId, isShowUpStar, isShowSelfBtn, isNotShowBaptize, sale } } = this;
    const { buttons, btn_wear, btn_off, btn_change, btn_star, btn_baptize, btn_self, btn_buy } = this.ui;
    const { uuid = "" } = toy;
    const canWear = !!heroUUid && teamId === undefined;
    const isWorn = canWear && toy.heroUuid === heroUUid;
    btn_wear.node.active = canWear && !isWorn;
    btn_off.node.active = btn_change.node.active = isWorn;
    btn_star.node.active = !!isShowUpStar;
    btn_self.node.active = !!isShowSelfBtn;
    btn_baptize.node.active = !isNotShowBaptize && !isShowSelfBtn && HeroArtifactModule.Ins.isArtifactCanBaptize(uuid);
    btn_buy.node.active = !!sale;
    btn_buy.cost = sale?.costs;
    const buttonCount = buttons.node.children.filter(({ active }) => active).length;
    buttons.node.active = buttonCount > 0;
    buttons.spacingX = buttonCount < 3 ? 80 : 10;
    const dotPlace = { x: 60, y: 26 };
    NoticeMgr.Ins.setNoticeImg(btn_star.node, HeroArtifactModule.Ins.isArtifactCanUpStar(toy), dotPlace);
    NoticeMgr.Ins.setNoticeImg(btn_baptize.node, HeroArtifactModule.Ins.isToyHaveBaptizeUnlockEquipRed(uuid), dotPlace);
  }
}
