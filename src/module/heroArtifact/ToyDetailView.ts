import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HeroArtifactLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import { ToySelectView } from "./ToySelectView";
import { ToyUpStarView } from "./ToyUpStarView";
import { favouriteOf, isFavoured } from "./toyRows";

export interface ToyDetail {
  toyInfo: Toy;
  /** The hero that can put it on, or take it off. */
  heroUUid?: string;
  /** Who wears another player's toy. */
  otherPlayerHeroCode?: number;
  isShowUpStar?: boolean;
}

const [ACTIVE, IDLE] = [0xf2e07d, 0x898989];

/** A toy, with what it brings its wearer. */
@RefClass
export class ToyDetailView extends bind(BasePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_desc: GameLabel,
  attrs: ListView,
  lb_hero: GameLabel,
  exAttrs: ListView,
  btn_wear: CommonButtonComponent,
  btn_off: CommonButtonComponent,
  btn_change: CommonButtonComponent,
  btn_star: CommonButtonComponent,
}) {
  static override demo(): ToyDetail {
    const [heroUUid = ""] = HeroModule.Ins.uuidListOnPos;
    return { toyInfo: { ...HeroArtifactModule.Ins.artifactList[0], heroUuid: heroUUid }, heroUUid, isShowUpStar: true };
  }

  override skinName = "toyMain/prefabs/view/toyDetailView";
  private detail!: ToyDetail;

  override init(): void {
    this.ui.attrs.setItemComponent(HeroAttrItemComponent);
    this.ui.exAttrs.setItemComponent(HeroAttrItemComponent);
  }

  override addEvents(): void {
    const { btn_wear, btn_off, btn_change, btn_star } = this.ui;
    this.listen(HeroArtifactModule.Ins, Event.ToyPutOnAndDown, this.close);
    this.listen(HeroArtifactModule.Ins, Event.ToyUpStar, (_event, [[{ uuid }]]) => {
      const toyInfo = HeroArtifactModule.Ins.getArtifact(uuid);
      if (toyInfo) this.updateView({ ...this.detail, toyInfo });
    });
    this.listen(btn_wear, BtnEventType.OnTouchTap, () => {
      const { toyInfo, heroUUid: heroUuid } = this.detail;
      HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: toyInfo.uuid, heroUuid });
    });
    this.listen(btn_off, BtnEventType.OnTouchTap, () =>
      HeroArtifactProxy.Ins.HeroArtifactPutDownRequest({ uuid: this.detail.toyInfo.uuid }),
    );
    this.listen(btn_change, BtnEventType.OnTouchTap, () => {
      UIMgr.Ins.open(ToySelectView, UILayerType.View, { heroUuid: this.detail.heroUUid });
      this.close();
    });
    this.listen(btn_star, BtnEventType.OnTouchTap, () =>
      UIMgr.Ins.open(ToyUpStarView, UILayerType.View, { toyInfo: this.detail.toyInfo }),
    );
  }

  override updateView(detail: ToyDetail): void {
    this.detail = detail;
    const { toyInfo, heroUUid, otherPlayerHeroCode, isShowUpStar } = detail;
    const loader = HeroArtifactLoader.of(toyInfo);
    const { config: row } = loader;
    if (!row) return this.close();
    const { item, lb_name, lb_desc, attrs, lb_hero, exAttrs, btn_wear, btn_off, btn_change, btn_star } = this.ui;
    item.isShowNumLabel = false;
    item.loader = loader;
    lb_name.string = loader.name;
    lb_name.node.color = parseColor(COLOR_2_FONT_COLOR[loader.color] ?? "#ffffff");
    lb_desc.string = loader.desc;
    attrs.dataProvider = row.baseAttr.map(([type, value]) => ({ type, value, toFixed: 0 }));
    const colour = isFavoured(toyInfo, otherPlayerHeroCode) ? ACTIVE : IDLE;
    const favourite = favouriteOf(row);
    lb_hero.node.active = !!favourite;
    lb_hero.string = i18n`属性激活限定：${favourite}`;
    lb_hero.node.color = colour;
    exAttrs.node.active = row.exAttr.length > 0;
    exAttrs.dataProvider = row.exAttr.map(([type, value]) => ({ type, value, toFixed: 0, typeTxtColor: colour, valueTxtColor: colour }));
    const isWorn = !!heroUUid && toyInfo.heroUuid === heroUUid;
    btn_wear.node.active = !!heroUUid && !isWorn;
    btn_off.node.active = btn_change.node.active = isWorn;
    btn_star.node.active = !!isShowUpStar;
    if (HeroArtifactModule.Ins.isArtifactCanUpStar(toyInfo)) NoticeMgr.Ins.addNoticeImg(btn_star.node, { x: 70, y: 26 });
    else NoticeMgr.Ins.removeNoticeImg(btn_star.node);
  }
}
