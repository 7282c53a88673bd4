import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { HeroLO } from "@/config/hero";
import { BTN_COLOR, PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { onReconnected } from "@/core/manager/reconnect";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import type { BindVoidHeroPreview_Hero_C2S, HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { isReplyAbout } from "@/proxy/proxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { openScreen, stillHere } from "../../common/openScreen";
import { EHeroEventType } from "../EHeroEventType";
import { HeroDataLoader } from "../HeroEntity";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { filterByProfession, showProfessionTabs } from "../professionTabs";
import { HeroVoidBindPreviewPanel, HeroVoidUnbindPanel } from "./BondDialogs";
import { HeroVoidBindSuccessPanel } from "./HeroVoidBindSuccessPanel";

const CHAIN = "hero/new_spine/ui_xkyx";
const BASE = "hero/new_spine/ui_taizi_fg";
const BIND = "hero/new_spine/ui_ljtl";
const NAME_BG = ResPathUtils.getCommonTexturePath("common_frame/common_img_mck");

interface Candidate {
  hero: Hero;
  onPos: boolean;
  selected: boolean;
  /** Whether the hero is already the partner of a void hero. */
  locked: boolean;
  gray: boolean;
  onClick(candidate: Candidate): void;
}

/** Binds a void hero to a partner, or ends the bond. */
@RefClass
export class HeroVoidBindPanel extends bind(BasePanel, {
  voidModel: HeroDynamicModel,
  voidPlate: GameSprite,
  voidName: GameLabel,
  voidProfession: GameSprite,
  gp_real: Node,
  realModel: HeroDynamicModel,
  realPlate: GameSprite,
  realName: GameLabel,
  realProfession: GameSprite,
  btn_add: GameButton,
  btn_main: CommonButtonComponent,
  img_chain: GameSprite,
  chain: GameSpine,
  base: GameSpine,
  effect: GameSpine,
  scene: GameSpine,
  tabBar: TabBarComponent,
  list: ScrollerListComponent,
}) {
  static override readonly demo = () => ({ voidUuid: HeroModule.Ins.getHeroBySubType(1011)?.uuid });

  override skinName = "hero/heroVoid/heroVoidBindPanel";
  private _voidUuid = "";
  /** Uuid of the hero's partner when the panel was last drawn. */
  private partnerUuid = "";
  private _curSelectUuid = "";
  private isHere = (): boolean => false;
  private _curIndex = TabBarComponent.NONE;
  /** Previews from the server, by the uuids of both heroes. */
  private readonly _preViewCache = new Map<string, Hero>();

  override addEvents(): void {
    const { btn_add, btn_main } = this.ui;
    this.onPress(btn_add, () => PopMgr.Ins.show(i18n("选择下方宠物来绑定羁绊")));
    this.onPress(btn_main, this._onBtnPreviewTap);
    this.listen(HeroModule.Ins, EHeroEventType.BindVoidHeroPreviewRResponse, this._onBindVoidHeroPreviewRResponse);
    this.listen(HeroModule.Ins, EHeroEventType.BindVoidHeroRResponse, (_event, [newHero, oldHero]) =>
      this.onChanged({ newHero, oldHero, isBind: true }),
    );
    this.listen(HeroModule.Ins, EHeroEventType.UnbindVoidHeroRResponse, (_event, [newHero, oldHero]) =>
      this.onChanged({ newHero, oldHero, isBind: false }),
    );
    this.undo(onReconnected(() => {
      // The chain's animation ends with an update itself.
      if (!btn_main.blockClickEvent && (this.hero.boundHeroUuid ?? "") !== this.partnerUuid) this.updateView();
    }));
    const float = tween(btn_add.node).to(1, { y: 10 }).to(1, { y: -10 }).repeat().start();
    this.undo(() => float.stop());
    btn_main.blockClickEvent = false;
  }

  override initRunData({ voidUuid = "" }: { voidUuid?: string } = {}): void {
    this._voidUuid = voidUuid;
    this._preViewCache.clear();
  }

  override updateView(): void {
    const { img_chain, chain, base, effect, btn_main, tabBar } = this.ui;
    const partner = this.hero.boundHeroUuid;
    this._curSelectUuid = this.partnerUuid = partner ?? "";
    this._curIndex = TabBarComponent.NONE;
    showProfessionTabs(tabBar, (index) => {
      this._curIndex = index;
      this._updateHeroList();
    });
    btn_main.string = partner ? i18n("解除绑定") : i18n("虚空绑定");
    btn_main.color = partner ? BTN_COLOR.RED : BTN_COLOR.YELLOW;
    img_chain.source = partner ? "" : "hero/new_ui/heroVoid/xkyx_img_tl1";
    chain.source = partner ? CHAIN : "";
    chain.repeat("ui_xkyx");
    base.source = partner ? BASE : "";
    base.repeat("ui_taizi_fg");
    effect.source = "";
    this.ui.scene.repeat("ui_xkyx_cj");
    this.updateHeroes();
    this._updateHeroList();
  }

  private get hero(): Hero {
    return HeroModule.Ins.getHero(this._voidUuid) ?? {};
  }

  /** Shows both heroes. The void hero gets the profession of the selected one. */
  private updateHeroes(): void {
    const { ui, hero } = this;
    const chosen = HeroModule.Ins.getHero(this._curSelectUuid);
    const professionIcon = ({ code = 0 }: Hero): string => PROFESSION_CONFIG[(HeroLO.get(code)?.profession ?? 0) as Profession].icon;
    const draw = (subject: Hero, model: HeroDynamicModel, plate: GameSprite, name: GameLabel): void => {
      const loader = HeroDataLoader.of(subject);
      if (model.model !== loader.model) model.model = loader.model;
      plate.source = HeroUtils.getHeroNameBg(subject);
      name.string = loader.name + HeroUtils.getHeroNameSuffix(subject);
    };
    draw(hero, ui.voidModel, ui.voidPlate, ui.voidName);
    ui.voidProfession.source = professionIcon(chosen ?? hero);
    ui.gp_real.active = ui.btn_main.node.active = !!chosen;
    ui.btn_add.node.active = !chosen;
    if (!chosen) return;
    draw(chosen, ui.realModel, ui.realPlate, ui.realName);
    ui.realProfession.source = professionIcon(chosen);
  }

  private _updateHeroList(): void {
    const { boundHeroUuid } = this.hero;
    const { voidBindMap } = HeroModule.Ins;
    const heroes = [...HeroModule.Ins.heroList].filter((hero) => !HeroModule.Ins.isVoidHero(hero));
    const candidates = filterByProfession(heroes, this._curIndex).map((hero): Candidate => {
      const { uuid = "", pos } = hero;
      const gray = !!pos || (!!boundHeroUuid && boundHeroUuid !== uuid);
      const selected = uuid === this._curSelectUuid;
      return { hero, onPos: !!pos, selected, locked: uuid in voidBindMap, gray, onClick: (candidate) => this._onItemTap(candidate) };
    });
    const ranks = ({ hero, locked, gray }: Candidate): number[] => [
      Number(hero.uuid !== boundHeroUuid), Number(locked), Number(gray), -(hero.transformLevel ?? 0),
      -(HeroLO.get(hero.code ?? 0)?.color ?? 0), -(hero.code ?? 0),
    ];
    this.ui.list.replaceAll(ranked(candidates, ranks));
  }

  private _onItemTap({ hero, locked, onPos, gray }: Candidate): void {
    if (locked) return PopMgr.Ins.show(i18n("该狗将已被其他虚空狗将绑定"));
    if (onPos) return PopMgr.Ins.show(i18n("该狗将已上阵"));
    if (gray) return PopMgr.Ins.show(i18n("此虚空狗将已绑定其他狗将"));
    this._curSelectUuid = hero.uuid ?? "";
    this.updateHeroes();
    this._updateHeroList();
  }

  private _onBtnPreviewTap(): void {
    const { hero, _voidUuid: voidHeroUuid, _curSelectUuid: boundHeroUuid } = this;
    if (hero.boundHeroUuid) return openScreen(HeroVoidUnbindPanel, { oldInfo: hero });
    const preview = this._preViewCache.get(`${voidHeroUuid}_${boundHeroUuid}`);
    this.isHere = stillHere();
    if (preview) this.openPreview(preview, boundHeroUuid);
    else HeroProxy.Ins.BindVoidHeroPreviewRequest({ voidHeroUuid, boundHeroUuid }, [boundHeroUuid]);
  }

  private _onBindVoidHeroPreviewRResponse(_event: number, [preview, bindUuid]: EventArgs): void {
    if (!isReplyAbout<BindVoidHeroPreview_Hero_C2S>({ voidHeroUuid: this._voidUuid })) return;
    this._preViewCache.set(`${this._voidUuid}_${bindUuid}`, preview);
    if (bindUuid === this._curSelectUuid && this.isHere()) this.openPreview(preview, bindUuid);
  }

  private openPreview(newInfo: Hero, bindUuid: string): void {
    openScreen(HeroVoidBindPreviewPanel, { oldInfo: this.hero, newInfo, bindUuid });
  }

  /** Plays the chain's animation, then shows the result. */
  private onChanged({ newHero, oldHero, isBind }: { newHero: Hero; oldHero: Hero | undefined; isBind: boolean }): void {
    if (newHero.uuid !== this._voidUuid) return this._updateHeroList();
    const { chain, img_chain, effect, btn_main } = this.ui;
    btn_main.blockClickEvent = true;
    chain.source = img_chain.source = "";
    effect.source = isBind ? BIND : CHAIN;
    const showResult = (): void => {
      openScreen(HeroVoidBindSuccessPanel, { oldHero: oldHero!, newHero, isBind });
      this.updateView();
      btn_main.blockClickEvent = false;
    };
    this.undo(playOnce(effect, isBind ? "ui_ljtl" : "ui_dl", showResult));
  }
}

@RefClass
export class HeroVoidBindPanelItem extends bind(BaseComponent<Candidate>, {
  baseItemNode: BaseItem,
  onPosImg: Node,
  selectImg: Node,
  tickImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClick(this.data));
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { baseItemNode, onPosImg, selectImg, tickImg } = this.ui;
    Object.assign(baseItemNode, { isShowNumLabel: false, isShowNameLabel: true, itemNameBg: NAME_BG });
    baseItemNode.loader = HeroDataLoader.of(candidate.hero);
    onPosImg.active = candidate.onPos;
    selectImg.active = tickImg.active = candidate.selected;
    UIUtils.setGrey(this.node, candidate.gray);
  }
}
