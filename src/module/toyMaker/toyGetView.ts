import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { whenWhole } from "@/core/view/whenWhole";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { addRewardPresenter } from "../common/ShownRewards";
import { ToySkillComp } from "../heroArtifact/ToySkillComp";
import { favouriteHeroName, toyAttrs } from "../heroArtifact/toyRows";

const EFFECT = "resources/spine/new_ui/ui_hdxwj_zi/ui_hdxwj_zi";
/** Animation of the ball as it cracks, and the seconds until it has burst. */
const CRACK = "ui_hdxwj_zi";
const CRACK_SECONDS = 1.9;
/** Pixels by which the card unrolls in a second. */
const UNROLL_SPEED = 1000;
/** Skins of the effect, by the toy's colour. */
const SKINS: Readonly<Record<number, string>> = { 4: "ui_hdxwj_zi", 5: "ui_hdxwj_cheng", 6: "ui_hdxwj_hong", 7: "ui_hdxwj_huang" };

/** Shows a new toy in a bursting ball. */
@RefClass
export class toyGetView extends bind(BasePanel, {
  ball: GameSpine,
  shine: GameSpine,
  title: Node,
  img_toy: GameSprite,
  /** What is visible of the card. */
  unrolled: Node,
  card: Node,
  lb_name: GameLabel,
  attrs: ListView,
  line: Node,
  lb_hero: GameLabel,
  exAttrs: ListView,
  skill: ToySkillComp,
  btn_close: GameButton,
  skip: Node,
}) {
  static override readonly demo = { code: 60000101 };

  override skinName = "toyMaker/prefabs/view/toyGetView";
  override isClickMaskerToClose = false;
  private stop = (): void => {};

  override addEvents(): void {
    this.listen(this.ui.skip, NodeEvent.TouchEnd, () => this.showView({ atOnce: true }));
    this.onPress(this.ui.btn_close, () => this.close());
  }

  override updateView({ code }: { code: number }): void {
    const row = HeroArtifactLO.get(code);
    if (!row) return this.close();
    const { ball, shine, title, img_toy, unrolled, lb_name, attrs, line, lb_hero, exAttrs, skill, btn_close, skip } = this.ui;
    const skin = SKINS[row.color] ?? "ui_hdxwj_lan";
    // Hidden nodes wouldn't load their pictures.
    for (const node of [title, img_toy.node, shine.node, btn_close.node]) node.scale = 0;
    unrolled.height = 0;
    skip.active = true;
    for (const effect of [ball, shine]) {
      effect.source = EFFECT;
      effect.setSkin(skin);
    }
    shine.repeat("ui_hdxw_xunhuan");
    img_toy.source = ResPathUtils.getShuzhiPath(row.iconBig);
    lb_name.string = row.name;
    const bonuses = toyAttrs(row);
    const withPlus = (attr: HeroAttr): HeroAttr => ({ ...attr, valuePrefix: "+" });
    attrs.dataProvider = bonuses.attrs.map(withPlus);
    const favourite = favouriteHeroName(row);
    lb_hero.string = `[${favourite}]`;
    lb_hero.node.active = favourite !== "";
    exAttrs.dataProvider = bonuses.exAttrs.map(withPlus);
    exAttrs.node.active = bonuses.exAttrs.length > 0;
    skill.data = { skill: bonuses.skill };
    line.active = lb_hero.node.active || exAttrs.node.active || skill.node.active;
  }

  override appear(): void {
    const { ball } = this.ui;
    this.stop = whenWhole([ball.node], () => {
      ball.restart(CRACK);
      this.stop = this.after(CRACK_SECONDS, () => this.showView());
    });
  }

  /** The back key skips first, as a tap does. */
  override quit(): void {
    if (this.ui.btn_close.node.scale) super.quit();
    else this.showView({ atOnce: true });
  }

  override onClose(): void {
    this.stop();
    stopTweens(this.ui.unrolled);
  }

  private showView({ atOnce = false } = {}): void {
    this.stop();
    const { ball, shine, title, img_toy, unrolled, card: { height }, btn_close, skip } = this.ui;
    ball.source = "";
    for (const node of [title, img_toy.node, shine.node, btn_close.node]) node.scale = 1;
    skip.active = false;
    stopTweens(unrolled);
    if (atOnce) unrolled.height = height;
    else tween(unrolled).to(height / UNROLL_SPEED, { height }).start();
  }
}

addRewardPresenter(Entity.EEntityTypeHeroArtifact, ({ code }) => {
  // The server may know newer toys.
  if (!HeroArtifactLO.get(code)) return undefined;
  UIMgr.Ins.preload(toyGetView);
  return () => UIMgr.Ins.open(toyGetView, UILayerType.View, { code }).name;
});
