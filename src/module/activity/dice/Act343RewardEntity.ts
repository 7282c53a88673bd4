import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { Triple } from "@/config/table";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { Board } from "@/rules/activity/dice";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";

/** The rewards on a place of the board. */
export interface Act343RewardEntityVo {
  index: number;
  at: Point;
  rewards: readonly Triple[];
  /** The picture of a building, which stands for several rewards. */
  building: string;
  board: Board;
}

/** Seconds that a reward takes to rise, and to come back. */
const FadeoutTime = 0.4;
const FadeinTime = 0.4;
const RISE = 70;
const FLOAT = 7;
/** Height of a reward without a bubble. */
const LYING = -32;

/** A reward in its bubble, or a building. */
@RefClass
export class Act343RewardEntity extends bind(ListItemRenderComponent<Act343RewardEntityVo>, {
  build_img: GameSprite, special_Label: Node, reward_gp: Node, qipao_img: Node, item_icon: GameSprite, num_lb: GameLabel,
  build_normal_eff: RoleSpine, build_eff: RoleSpine,
}) {
  override setData(vo: Act343RewardEntityVo): void {
    super.setData(vo);
    const { node, ui } = this;
    const { at, rewards, building, board } = vo;
    const [type, code, num] = rewards[0]!;
    this.stopAnimations();
    const scale = building ? board.buildScale : 1;
    Object.assign(node, at, { zIndex: -Math.floor(at.y), scaleX: scale, scaleY: scale });
    ui.build_img.source = building;
    ui.build_normal_eff.node.active = ui.special_Label.active = !!building;
    ui.reward_gp.active = !building;
    ui.qipao_img.active = board.isFloat;
    ui.num_lb.node.active = board.isShowNum;
    ui.num_lb.string = `X${num}`;
    ui.item_icon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    if (board.isFloat && !building) {
      const { reward_gp } = ui;
      // By their places, so that they don't all float in step.
      tween(reward_gp).delay((at.x & 7) / 8).sequence(tween(reward_gp).by(1, { y: FLOAT }).by(1, { y: -FLOAT }).repeat()).start();
    }
  }

  /** Animates the player taking the reward, then shows the next one. */
  playTaken(): void {
    const { reward_gp, build_eff, build_img } = this.ui;
    this.stopAnimations();
    build_eff.node.active = true;
    build_eff.restart("ui_daoda");
    tween(build_img.node)
      .to(0.1, { scaleX: 1.2, scaleY: 0.8 })
      .to(0.14, { scaleX: 0.92, scaleY: 1.12 })
      .to(0.12, { scaleX: 1, scaleY: 1 })
      .start();
    const { y } = reward_gp;
    tween(reward_gp).to(FadeoutTime, { y: y + RISE, opacity: 0 }).set({ y }).to(FadeinTime, { opacity: 255 }).start();
  }

  private stopAnimations(): void {
    const { reward_gp, build_img, build_eff } = this.ui;
    stopTweens(reward_gp);
    stopTweens(build_img.node);
    Object.assign(reward_gp, { y: this.data?.board.isFloat ? 0 : LYING, opacity: 255 });
    Object.assign(build_img.node, { scaleX: 1, scaleY: 1 });
    build_eff.node.active = false;
  }

  override onDisable(): void {
    this.stopAnimations();
  }
}

/** A building with its rewards. */
@RefClass
export class ActView343TipItemComp extends bind(BaseComponent<Act343RewardEntityVo>, { build_img: GameSprite, list: ListView }) {
  override setData(vo: Act343RewardEntityVo): void {
    super.setData(vo);
    this.ui.build_img.source = vo.building;
    this.ui.list.dataProvider = vo.rewards.map((reward) => GeneralConfig.entityOf(reward));
  }
}
