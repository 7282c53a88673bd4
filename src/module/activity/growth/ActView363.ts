import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Particle } from "@/engine/components/Particle";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MathUtils } from "@/extension/utils/MathUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { Act363EventType as Care, CARES, growth, type GrowthData, type GrowthRow, limitOf, stageAt } from "@/rules/activity/growth";
import { isClaimable } from "@/rules/activity";
import type { ItemDataLoader } from "../../bag/ItemEntity";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { GuildModule, GuildModuleEventType } from "../../guild/GuildModule";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import { Act363GiftView, Act363GrowView } from "./Act363Panels";
import { getDataByCode, SIZES, type Skin, SPOTS } from "./ActView363Vo";

/** How far the care buttons move up and down, in pixels. */
const SWAY = 10;
const GAIN_RISE = { height: 50, seconds: 0.5 };

const hasClaimableStep = (rows: readonly GrowthRow[]): boolean => rows.some((row) => row.kind === "step" && isClaimable(row));

/** A button to care for the tree. */
@RefClass
export class Act363Care extends bind(BaseComponent<{ icon: string; text: string }>, { icon: GameSprite, lb_name: GameLabel }) {
  override setData(care: { icon: string; text: string }): void {
    this.ui.icon.source = care.icon;
    this.ui.lb_name.string = i18n(care.text);
  }
}

/** The tree that a guild's members grow together. */
@RefClass
export class ActView363 extends bind(ActivityBaseView<typeof growth>, {
  titleLb: GameLabel, garden: GameSprite, treeImg: GameSprite, air: Particle, sunshine: Node,
  fertilizerBtn: Act363Care, cutBtn: Act363Care, waterBtn: Act363Care, pestBtn: Act363Care,
  curNumLb: GameLabel, curNum: GameLabel, numEffect: Node, numUpTxt: GameLabel, eventSurplusNum: GameLabel, eventEffect: GameSpine,
  heroDynamicModel: HeroDynamicModel,
  ButtonStandard: CommonButtonComponent, ButtonGift: CommonButtonComponent, rewardRed: Node, eventGroup: Node,
}) {
  override skinName = "activity/prefabs/views/363/ActView363";

  private numberY = 0;

  override init(root: Node): void {
    super.init(root);
    this.numberY = this.ui.numUpTxt.node.y;
  }

  private get skin(): Skin {
    return getDataByCode(this.code);
  }

  private get spots(): Act363Care[] {
    const { fertilizerBtn, cutBtn, waterBtn, pestBtn } = this.ui;
    return [fertilizerBtn, cutBtn, waterBtn, pestBtn];
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.ButtonStandard, () => openScreen(Act363GrowView, { activityCode: this.code }));
    this.onPress(this.ui.ButtonGift, () => openScreen(Act363GiftView, { activityCode: this.code }));
    for (const [type, button] of this.spots.entries()) this.onPress(button.getComponent(GameButton)!, () => this._doOperate(type));
    this.undo(() => {
      for (const { node } of [...this.spots, this.ui.numUpTxt]) stopTweens(node);
    });
  }

  override draw(): void {
    const { titleLb, air, sunshine, curNumLb, numEffect, numUpTxt, heroDynamicModel, rewardRed, eventEffect, eventGroup } = this.ui;
    const { skin, config, data, rows } = this;
    const { score, events } = data;
    const stage = stageAt(score, config);
    this.showTree(stage);
    this.ui.garden.source = `activity/new_ui/363/${skin.folder}_garden`;
    air.node.active = !!skin.air;
    sunshine.active = !!skin.hasSunshine;
    if (skin.air) air.source = `shuzhi/background/chapter_${skin.air}_air`;
    titleLb.string = i18n(skin.title);
    curNumLb.string = i18n(skin.score);
    numEffect.active = !!skin.hasShine;
    this.showProgress(data);
    rewardRed.active = GuildModule.Ins.isJoinGuild && hasClaimableStep(rows);
    const { playcode = 0 } = config.t_const;
    heroDynamicModel.node.active = !!playcode;
    if (playcode && heroDynamicModel.code !== playcode) heroDynamicModel.code = playcode;
    numUpTxt.node.active = false;
    eventEffect.node.active = false;
    eventGroup.active = true;
    for (const [type, button] of this.spots.entries()) {
      const [x, y] = SPOTS[stage]![type]!;
      button.data = { icon: `activity/new_ui/363/${skin.folder}_care${type}`, text: skin.cares[type]! };
      button.node.active = type === Care.Fertilizer || MathUtils.checkBit(events, type - 1);
      button.node.setPosition(x, y);
      stopTweens(button.node);
      UIUtils.bob(button.node, SWAY, 1);
    }
  }

  /** Shows the score and how often the player can still care today. */
  private showProgress({ score, evtNum }: GrowthData): void {
    const { curNum, eventSurplusNum } = this.ui;
    const limit = limitOf(this.config);
    curNum.string = String(score);
    eventSurplusNum.string = `${i18n(this.skin.surplus)}${Math.max(0, Math.min(limit, limit - evtNum))}/${limit}`;
  }

  private _doOperate(type: Care): void {
    if (!GuildModule.Ins.isJoinGuild) return PopMgr.Ins.show(i18n(this.skin.refusal));
    const onReward = (reward: HeldReward): void => {
      this.whenDataArrives(reward, (data, previousData) => this.play(reward, type, data, previousData));
    };
    if (type !== Care.Fertilizer) {
      this.operate({ type }, onReward);
      return;
    }
    const item = EntityDataLoader.Ins.getDataLoader({ type: Entity.EEntityTypeItem, code: this.config.t_const.muck_item, num: 1 })!;
    if (!canPay([[item.type, item.code, 1]])) return;
    openScreen("BagNonselectableItemUsePanel", {
      itemInfo: item as ItemDataLoader,
      customUseFunc: (muck: number) => {
        if (muck > 0) this.operate({ type, muck }, onReward);
      },
    });
  }

  /** Plays the care animation, the gain and the end of a growth stage, then shows the next one and the reward. */
  private play(reward: HeldReward, type: Care, data: GrowthData, { score: previousScore = 0 }: GrowthData): void {
    const { eventEffect, eventGroup, treeImg: { node: tree } } = this.ui;
    const { score } = data;
    eventGroup.active = false;
    this.showProgress(data);
    if (score > previousScore) this.showGrowth(score - previousScore);
    const playEffect = (source: string, action: string, scale: number, done: () => void): void => {
      eventEffect.source = source;
      eventEffect.node.scale = scale;
      eventEffect.node.setPosition(tree.x, tree.y + (tree.height * tree.scaleY) / 2);
      this.undo(showOnce(eventEffect, action, done));
    };
    playEffect(`activity/new_ui/363/new_spine/${this.skin.folder}`, `care${type}`, 1, () => {
      if (stageAt(score, this.config) === stageAt(previousScore, this.config)) return reward.show();
      playEffect("activity/new_ui/strip/ui_jfcc", "ui_jfcc", 2.4, () => reward.show());
    });
  }

  private showTree(stage: number): void {
    const { treeImg } = this.ui;
    treeImg.source = `activity/new_ui/363/${this.skin.folder}_${stage + 1}`;
    treeImg.node.scale = SIZES[stage]!;
  }

  private showGrowth(points: number): void {
    const { numUpTxt: { node }, numUpTxt } = this.ui;
    numUpTxt.string = `+${points}`;
    node.active = true;
    stopTweens(node);
    node.y = this.numberY;
    const hide = (): void => {
      node.active = false;
    };
    tween(node).to(GAIN_RISE.seconds, { y: this.numberY + GAIN_RISE.height }).call(hide).start();
  }
}

for (const code of [Act.GuildCultivate, 1363, 2363, 3363, 4363, 5363]) {
  activity(growth)([code], {
    view: ActView363,
    noticeFunc({ rows, data: { events }, config, held }) {
      if (!GuildModule.Ins.isJoinGuild) return false;
      const hasFertilizer = held(Entity.EEntityTypeItem, config.t_const.muck_item) > 0;
      return hasFertilizer || CARES.some((care) => MathUtils.checkBit(events, care - 1)) || hasClaimableStep(rows);
    },
    bar: ({ config }) => [[Entity.EEntityTypeItem, config.t_const.muck_item]],
    hasMoney: false,
    ranks: { board: `Act${code}Rank`, prizes: `Act${code}Reward` },
    onEnterGame() {
      GuildModule.Ins.addListener(GuildModuleEventType.GuildPlayerGuildUpdate, () => ActivityModule.Ins.refresh([code]));
    },
  });
}
