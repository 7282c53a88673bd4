import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Layout } from "@/engine/components/Layout";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { firstTime } from "@/extension/basecore/firstTime";
import { Undo } from "@/extension/basecore/Undo";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { StarInfo } from "../../common/entites/BaseItemRenderData";
import type { SkillItemData } from "../../heroSkill/SkillItemComponent";
import type { AttrChange } from "../items/HeroUpgradeAttrItem";

/** Content of the panel. */
export interface GrowthContent<Row = AttrChange> {
  title: string;
  /** Model that hops, or a picture in its place. */
  model?: string;
  picture?: string;
  name?: string;
  rows: Row[];
  stars?: StarInfo;
  /** Whether the last star is new, and flies in. */
  hasNewStar?: boolean;
  skillsTitle?: string;
  skills?: SkillItemData[];
  skillDesc?: string;
}

/** Animations of the light: first it appears, then it goes on shining. */
const SHINE = "ui_shengxing_chuxian";
const SHINES_ON = "ui_shengxing_xunhuan";
/** Maximum seconds to wait for the end of the light effect. */
const MAX_LIGHT_SECONDS = 2.5;
/** Height of the model's hop, in pixels. */
const HOP = 40;

/** Celebrates an upgrade: light and a hopping hero, then the gains. Only after that does a tap close the panel. */
export abstract class GrowthSuccessView<Data, Row = AttrChange> extends bind(BasePanel, {
  light: GameSpine,
  modelGroup: Node,
  model: HeroDynamicModel,
  picture: GameSprite,
  stars: HeroStarComponent,
  lb_name: GameLabel,
  banner: Node,
  lb_title: GameLabel,
  scroll: Node,
  rows: ListView,
  skillGroup: Node,
  lb_skills: GameLabel,
  skills: ListView,
  lb_does: GameLabel,
  lb_close: Node,
}) {
  override skinName = "hero/prefabs/heroUpSectionSuccessView";
  private newStar: Node | undefined;
  private hasAppeared = false;
  /** Steps that end the celebration under way. */
  private readonly celebration = new Undo();

  protected abstract getContent(data: Data): GrowthContent<Row>;

  override updateView(data: Data): void {
    this.stopCelebration();
    const { light, modelGroup, model, picture, stars, lb_name, banner, lb_title, lb_close } = this.ui;
    const { scroll, rows, skillGroup, lb_skills, skills, lb_does } = this.ui;
    const success = this.getContent(data);
    lb_title.string = success.title;
    model.model = success.model ?? "";
    picture.source = success.picture ?? "";
    lb_name.string = success.name ?? "";
    lb_name.node.active = !!success.name;
    stars.node.active = !!success.stars?.starLevel;
    if (success.stars) stars.data = success.stars;
    this.newStar = success.hasNewStar ? stars.stars.findLast(({ node }) => node.active)?.node : undefined;
    if (this.newStar) this.newStar.opacity = 0;
    rows.dataProvider = success.rows;
    skillGroup.active = !!success.skills?.length;
    UIUtils.showText(lb_skills, success.skillsTitle);
    skills.dataProvider = success.skills ?? [];
    UIUtils.showText(lb_does, success.skillDesc);
    scroll.active = !!success.rows.length || !!success.name || skillGroup.active;
    this.isClickMaskerToClose = false;
    for (const node of [light.node, modelGroup, banner, scroll, lb_close]) UIUtils.setNodeRenderAble(node, false);
    // A late answer may bring the next success while this one is still shown.
    if (this.hasAppeared) this.celebrate();
  }

  override onOpenAnimationCompleted(): void {
    this.hasAppeared = true;
    this.celebrate();
  }

  private celebrate(): void {
    const { light, modelGroup, banner } = this.ui;
    AudioMgr.Ins.playSound(AudioConfig.UI_HeroUpSection);
    for (const node of [light.node, banner]) UIUtils.setNodeRenderAble(node, true);
    banner.scale = 0.4;
    tween(banner).to(0.12, { scaleX: 1.25, scaleY: 1.25 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
    const { y } = modelGroup;
    this.celebration.add(() => (modelGroup.y = y));
    this.celebration.add(this.after(0.3, () => {
      UIUtils.setNodeRenderAble(modelGroup, true);
      tween(modelGroup).to(0.15, { y: y + HOP }).to(0.15, { y }).start();
    }));
    const showGains = firstTime(() => {
      light.restartLoop(SHINES_ON);
      this.showGains();
    });
    light.setCompleteListener(showGains);
    light.restart(SHINE);
    this.celebration.add(this.after(MAX_LIGHT_SECONDS, showGains));
  }

  private stopCelebration(): void {
    const { light, modelGroup, scroll, banner } = this.ui;
    this.celebration.run();
    light.setCompleteListener(null);
    for (const node of [modelGroup, scroll, banner]) stopTweens(node);
    if (this.newStar) {
      stopTweens(this.newStar);
      Object.assign(this.newStar, { opacity: 255, scale: 1 });
    }
  }

  override onClose(): void {
    this.stopCelebration();
  }

  private showGains(): void {
    const { scroll, rows, lb_close } = this.ui;
    rows.dataProvider = rows.dataProvider.map((row) => ({ ...(row as AttrChange), runs: true }));
    if (this.newStar) {
      Object.assign(this.newStar, { opacity: 255, scale: 10 });
      tween(this.newStar).to(0.2, { scaleX: 1, scaleY: 1 }).start();
    }
    UIUtils.setNodeRenderAble(scroll, true);
    const { height } = scroll;
    const layout = scroll.getComponent(Layout)!;
    const fitAgain = (): void => {
      layout.enabled = true;
    };
    layout.enabled = false;
    this.celebration.add(fitAgain);
    scroll.height = 0;
    tween(scroll)
      .to(0.4, { height })
      .call(() => {
        fitAgain();
        UIUtils.setNodeRenderAble(lb_close, true);
        this.isClickMaskerToClose = true;
      })
      .start();
  }
}

/** Shown after the last upgrade, with a button that closes it, too. */
export abstract class GrowthFinishView extends bind(GrowthSuccessView<object>, { btn_sure: CommonButtonComponent }) {
  override skinName = "heroTransform/prefabs/heroTransformFinishView";

  override addEvents(): void {
    // The button takes taps before it's visible.
    this.onPress(this.ui.btn_sure, () => {
      if (this.isClickMaskerToClose) this.close();
    });
  }
}
