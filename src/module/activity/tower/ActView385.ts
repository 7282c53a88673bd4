import { EffectPool } from "@/component/effects/EffectPool";
import { ListView } from "@/component/ui/list/ListView";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Mask } from "@/engine/components/Mask";
import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cellsOf, floorsOf, isComplete, Operation, stepsOf, type TowerData, towerDraw, type TowerStep } from "@/rules/activity/towerDraw";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { Act343RoleEntity } from "../dice/Act343RoleEntity";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { TriesBar } from "../TriesBar";
import { type ActView385Item, type ActView385Layer, HOP, type TowerFloor } from "./ActView385Item";

/** Pixels per second. */
const Speed = 500;
const HEIGHTS = { floor: 222, ground: 26, block: 150 };
/** X of the middle of a floor's blocks, and their width. */
const BLOCKS = { middle: -34, width: 98 };
/** Distance to a block's middle at which the player jumps and lands. */
const JUMP_WIDTH = 40;
/** X of the player on a new floor. */
const START = -300;
const BARREL = { x: 300, edge: 66, depth: 130 };
/** Distance between a block and its landed reward, in pixels. */
const REWARD_DISTANCE = { min: 51, max: 100 };
/** Scale of a landed reward. */
const LANDED = 0.68;
const SECONDS = { jump: 0.3, barrel: 0.4, nextFloor: 0.5, nextTower: 1.2, find: 0.5, fall: 0.5, onGround: 0.3, toPlayer: 0.15 };
/** Seconds in which the last rewards still fly to the player, before the way up and before the pop-up. */
const PAUSES = { climb: 1.5, popUp: 1.2 };
/** Duration factor of a jump when there are ten. */
const QUICK = 0.5;

/** Returns a point on a floor; `y` counts from the floor's lower edge. */
const pointOn = (layer: number, x: number, y = HEIGHTS.ground): Point => ({ x, y: (layer - 1) * HEIGHTS.floor + y });

/** A tower to climb, with rewards in blocks that the player jumps at. */
@RefClass
export class ActView385 extends bind(ActivityBaseView<typeof towerDraw>, {
  ScrollView: ScrollView, rewParent: ListView, playerModel: Act343RoleEntity, playerContent: Mask, model: Node, flights: EffectPool,
  bg_node: Node, curLayer_1: GameLabel, nextLevelSpine: GameSpine, throws: TriesBar,
}) {
  override skinName = "activity/prefabs/views/385/Actview385";
  /** JSON of the data for which the player's figure is in place. */
  private placedData: unknown;
  /** A reward window is open, for which the next tower waits. */
  private isRewardOpen = false;
  /** The request for the next tower is being sent. */
  private isSending = false;

  override addEvents(): void {
    super.addEvents();
    this.placedData = undefined;
    this.isRewardOpen = false;
    this.listen(this.ui.ScrollView.node, ScrollEvent.Scrolling, this.alignBackground);
    this.undo(() => this.halt());
  }

  override draw(): void {
    const { config, data, rows, ui } = this;
    this.build(data);
    if (this.placedData !== JSON.stringify(data)) this.place(data);
    ui.throws.data = {
      captions: [i18n("跳一次"), i18n("跳十次")], cost: rows[0]!.costs!, greysOut: true, skip: "ActView385ToggleSkip",
      onTry: (times) => this.jump(times),
      // One ticket is enough: ten jumps use up what there is.
      allows: () => canPay(rows[0]!.costs!),
    };
    if (isComplete(config, data) && !this.isRewardOpen) this.goToNextTower();
  }

  /** Lists the floors from the top. */
  private build(data: TowerData): void {
    const { config, ui } = this;
    const isClaimed = (id: number): boolean => data.receiveList.includes(id);
    ui.curLayer_1.string = i18n`第${data.levels}关`;
    ui.rewParent.dataProvider = floorsOf(config, data).reverse().map((floor): TowerFloor => ({
      picture: floor.picture, blocks: cellsOf(floor, data).map((cfg) => ({ cfg, isClaimed: !!cfg && isClaimed(cfg.id) })),
    }));
  }

  /** Puts the player below the last block hit, or at the floor's start if the page has just opened or nothing was hit there. */
  private place(data: TowerData): void {
    const { playerModel, playerContent, model } = this.ui;
    this.halt();
    const floor = floorsOf(this.config, data)[data.layers - 1];
    if (!floor) return;
    const cells = cellsOf(floor, data);
    const hasJustOpened = !this.placedData;
    const lastHit = hasJustOpened ? -1 : cells.findIndex((cell) => cell && cell.id === data.sendClientList.at(-1));
    const place = pointOn(data.layers, lastHit < 0 ? START : this.middleOf(lastHit, cells.length));
    playerModel.stand(place, { ...place, x: BARREL.x });
    playerContent.enabled = false;
    model.y = 0;
    this.placedData = JSON.stringify(data);
    this.scrollTo(data.layers, 0);
  }

  /** Returns the x of a block's middle. */
  private middleOf(cell: number, count: number): number {
    return BLOCKS.middle + (cell - (count - 1) / 2) * BLOCKS.width;
  }

  private scrollTo(layer: number, seconds: number): void {
    const floors = this.ui.rewParent.dataProvider.length;
    const { height } = this.ui.ScrollView.node;
    // Keeps the floor above in view.
    const top = (floors - layer + 1) * HEIGHTS.floor - height + HEIGHTS.ground;
    const scroll = (): void => {
      this.ui.ScrollView.scrollToOffset({ y: Math.max(0, top) }, seconds);
      this.alignBackground();
    };
    if (seconds) scroll();
    else this.after(0, scroll);
  }

  /** Moves the trees and clouds down as the view rises. */
  private alignBackground(): void {
    const { ScrollView: view, bg_node } = this.ui;
    bg_node.y = view.offsetY - view.getMaxScrollOffset().y;
  }

  // Jumps

  private jump(times: number): void {
    if (isComplete(this.config, this.data)) return PopMgr.Ins.show(i18n("请先前往下一关"));
    this.operate({ times, id: Operation.Jump }, (reward) => this.whenDataArrives(reward, (now, before) => {
      this.play(reward, now, before, times > 1 ? QUICK : 1);
    }));
  }

  private play(reward: HeldReward, now: TowerData, { layers }: TowerData, scale: number): void {
    const { throws } = this.ui;
    const showReward = (): void => {
      const isOver = isComplete(this.config, now);
      // The animation has put the figure in place.
      if (!throws.isSkipped) this.placedData = JSON.stringify(now);
      this.isRewardOpen = true;
      this.applyShownData(now);
      reward.show({
        tip: i18n`本次跳跃${now.sendClientList.length}次`,
        mulConfig: isOver ? undefined : throws.repeatConfig((num) => i18n`再跳${num}次`),
        onClosed: () => {
          this.isRewardOpen = false;
          this.goToNextTower();
        },
      });
    };
    if (throws.isSkipped) return showReward();
    this.scrollTo(layers, SECONDS.nextFloor);
    this.playSteps(stepsOf(this.config, now, layers), now, scale, () => this.after(PAUSES.popUp * scale, showReward));
  }

  private playSteps([step, ...laterSteps]: readonly TowerStep[], now: TowerData, scale: number, done: () => void): void {
    const next = (): void => this.playSteps(laterSteps, now, scale, done);
    if (!step) {
      this.ui.playerModel.rest();
      done();
    } else if (step.cell === undefined) {
      this.ui.playerModel.rest();
      this.after(PAUSES.climb * scale, () => this.climb(step.layer - 1, step.layer, scale, next));
    } else {
      this.hit(step.layer, step.cell, now, scale, next);
    }
  }

  private walkTo(point: Point, scale: number, done: () => void): void {
    this.ui.playerModel.moveTo([point], Speed / scale, done, 0);
  }

  private hit(layer: number, cell: number, now: TowerData, scale: number, done: () => void): void {
    const { playerModel, rewParent } = this.ui;
    const floor = floorsOf(this.config, now)[layer - 1]!;
    const blockCount = cellsOf(floor, now).length;
    const middle = this.middleOf(cell, blockCount);
    // Rewards of the outer blocks fall inwards.
    const fallsRight = cell === 0 || (cell < blockCount - 1 && Math.random() < 0.5);
    const rewardOffset = (fallsRight ? 1 : -1) * RandomUtils.getRandomInt(REWARD_DISTANCE.min, REWARD_DISTANCE.max);
    const jumpOffset = playerModel.node.x < middle ? -JUMP_WIDTH : JUMP_WIDTH;
    const item = rewParent.getItemCompByIndex<ActView385Layer>(rewParent.dataProvider.length - layer)!
      .ui.oneLayerItemP.getItemCompByIndex<ActView385Item>(cell)!;
    this.walkTo(pointOn(layer, middle + jumpOffset), scale, () => {
      tween(this.ui.flights.node)
        .delay((SECONDS.jump / 2) * scale)
        .call(() => {
          AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
          item.hit(scale);
        })
        .delay(HOP.seconds * scale)
        .call(() => this.showRewardFlight(pointOn(layer, middle, HEIGHTS.block), rewardOffset, item, scale))
        .start();
      playerModel.leap(pointOn(layer, middle, HEIGHTS.block), pointOn(layer, middle - jumpOffset), SECONDS.jump * scale, done);
    });
  }

  /** The reward falls out of the block and flies to the player. */
  private showRewardFlight(from: Point, landingOffset: number, { data: { cfg } }: ActView385Item, scale: number): void {
    const { flights, playerModel } = this.ui;
    const [type, code] = cfg!.reward;
    const node = flights.lend(from);
    Object.assign(node, { scaleX: 1, scaleY: 1 });
    node.getComponent(GameSprite)!.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    const landing = { x: from.x + landingOffset, y: from.y - HEIGHTS.block + HEIGHTS.ground + 16 };
    const flyToPlayer = (): void => {
      const { x, y } = playerModel.node;
      tween(node).to(SECONDS.toPlayer * scale, { x, y: y + 40 }).call(() => flights.giveBack(node)).start();
    };
    tween(node).to(SECONDS.fall * scale, { scaleX: LANDED, scaleY: LANDED }).start();
    tween(node)
      .bezier(SECONDS.fall * scale, [{ x: (from.x + landing.x) / 2, y: from.y + 120 }, landing])
      .delay(SECONDS.onGround * scale)
      .call(flyToPlayer)
      .start();
  }

  /** Moves the player to another floor, through the barrels of both. */
  private climb(from: number, to: number, scale: number, done: () => void): void {
    this.enterBarrel(from, scale, () => {
      this.scrollTo(to, SECONDS.nextFloor);
      this.comeOut(to, scale, done);
    });
  }

  private enterBarrel(layer: number, scale: number, done: () => void): void {
    const { playerModel, playerContent, model } = this.ui;
    const beside = pointOn(layer, BARREL.x - 80);
    const above = pointOn(layer, BARREL.x - 30, 2 * BARREL.edge + 80);
    this.walkTo(beside, scale, () => playerModel.leap(above, pointOn(layer, BARREL.x, BARREL.edge), SECONDS.jump * scale, () => {
      playerContent.enabled = true;
      playerModel.rest();
      tween(model).to(SECONDS.barrel * scale, { y: -BARREL.depth }).call(done).start();
    }));
  }

  private comeOut(layer: number, scale: number, done: () => void): void {
    const { playerModel, playerContent, model } = this.ui;
    Object.assign(playerModel.node, pointOn(layer, BARREL.x, BARREL.edge));
    tween(model).delay(SECONDS.nextFloor).to(SECONDS.barrel * scale, { y: 0 }).call(() => {
      playerContent.enabled = false;
      const above = pointOn(layer, BARREL.x - 50, 2 * BARREL.edge + 80);
      playerModel.leap(above, pointOn(layer, BARREL.x - 80), SECONDS.jump * scale, done);
    }).start();
  }

  /** Moves on to the next tower once this one is complete. */
  private goToNextTower(): void {
    // Without a link the request ends at once, which draws the page again: that mustn't send the next one.
    if (this.isSending || !isComplete(this.config, this.data)) return;
    this.isSending = true;
    this.operate({ id: Operation.NextTower }, (reward) => this.whenDataArrives(reward, (now, { layers }) => {
      this.enterBarrel(layers, 1, () => {
        this.build(now);
        const { nextLevelSpine, ScrollView: view } = this.ui;
        view.scrollToTop();
        this.undo(showOnce(nextLevelSpine, "ui_gc"));
        this.after(SECONDS.find, () => {
          this.scrollTo(now.layers, SECONDS.nextTower);
          this.after(SECONDS.nextTower, () => this.comeOut(now.layers, 1, () => {
            this.ui.playerModel.rest();
            this.placedData = JSON.stringify(now);
            this.applyShownData(now);
            reward.show();
          }));
        });
      });
    }));
    this.isSending = false;
  }

  private halt(): void {
    const { playerModel, model, flights, nextLevelSpine } = this.ui;
    playerModel.stop();
    for (const node of [model, flights.node]) stopTweens(node);
    flights.clear();
    nextLevelSpine.node.active = false;
  }
}

activity(towerDraw)([Act.LotteryDrawTower], {
  view: ActView385,
  bar: paymentItems, hasMoney: false, ranks: { board: "ActView385Rank", prizes: "ActView385Reward" },
});
