import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ActivityElementLO } from "@/config/activity";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { boundsOf, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActVIew343Config, type Board, dice, roundsOf } from "@/rules/activity/dice";
import { mergeAmounts } from "@/rules/costs";
import { RewardList } from "../../common/entites/RewardList";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import { paymentItems } from "../exchange/paymentItems";
import { Ladder } from "../Ladder";
import { linkedActivity } from "../linked";
import { TriesBar } from "../TriesBar";
import type { Act343RewardEntity, Act343RewardEntityVo } from "./Act343RewardEntity";
import { Act343RoleEntity, MoveSpeed } from "./Act343RoleEntity";

const GRID_WIDTH = 65;
const GRID_HEIGHT = 47;
const SCREEN_WIDTH = 700;
const SHORE_WIDTH = 90;
const SECONDS = { die: 0.3, reward: 0.7, quickReward: 0.2 };
const SIDES = 6;
/** The first slot of the die's animation with a face. The six comes first, the one last. */
const FIRST_FACE = 2;
const slotOf = (face: number): number => FIRST_FACE + SIDES - face;
/** Speed factor of the figure when the die isn't shown. */
const QUICK = 3;
const ShowTipFlag = "ShowTipFlag";

/** Folders of a board's pictures, and of its buildings'. */
const FOLDERS: Readonly<Record<string, { board: string; buildings: string }>> = {
  ywly_bg_ywly: { board: "activity/ui/343/", buildings: "activity/ui/343/ui/" },
  ssy_bg_dafuweng: { board: "activity/new_ui/343/", buildings: "activity/ui/343/ui/" },
  qrjhd_bg_lqxy: { board: "activity/new_ui/3343/", buildings: "activity/ui/343/ui/" },
  ldch_bg_drcp: { board: "activity/new_ui/2343/", buildings: "activity/new_ui/2343/auto/" },
  mywz_bg_mhly: { board: "activity/new_ui/4343/", buildings: "activity/ui/343/ui/" },
};
const EMPTY_BOARD: Board = { startPoint: [0, 0], isFloat: false, isShowNum: false, buildScale: 1, posArr: [] };

/** Returns the position and scale that centre a board's ring of places and fit it to the screen. */
function middleOf({ startPoint, posArr }: Board): Point & { scale: number } {
  if (!posArr.length) return { x: 0, y: 0, scale: 1 };
  const [startX, startY] = startPoint;
  const { x, y, width, height } = boundsOf(posArr.map(([[column, row]]) => ({ x: column * GRID_WIDTH, y: row * GRID_HEIGHT })));
  const scale = Math.min(1, SCREEN_WIDTH / (width + 2 * SHORE_WIDTH));
  return { x: -scale * (startX + x + width / 2), y: -scale * (startY + y + height / 2), scale };
}

/** A board game: the dice decide how far the figure moves. */
@RefClass
export class ActView343 extends bind(ActivityBaseView<typeof dice>, {
  img_ground: GameSprite, start_point: Node, bg_img: GameSprite, reward_show_layer: ListView, role: Act343RoleEntity, dice_eff: RoleSpine,
  destination_eff: RoleSpine, reach_des_label: GameLabel, cur_round_lb: GameLabel, round: Ladder,
  throws: TriesBar, preview_btn: CommonButtonComponent, conver_btn: CommonButtonComponent,
  tip_block_panel: Node, tip_big_reward_base_item: BaseItem, tip_listView: ListView,
}) {
  override skinName = "activity/prefabs/views/Act343/ActView343";
  override readonly busyText = "当前正在行进中，不可操作";
  override readonly blocksWindow = true;
  private _curPosIndex = 0;

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.onPress(ui.preview_btn, () => this.preview(this.config.cells.flatMap(({ rewards }) => rewards), i18n("途中可能获得")));
    this.linkActivity(ui.conver_btn, linkedActivity(this.code) ?? Act.FestivalExchangeShop, () => this.openMarket());
    this.onPick(ui.reward_show_layer, ({ rewards }: Act343RewardEntityVo) => this.preview(rewards, i18n("停在这里可获得")));
    this.listen(ui.tip_block_panel, NodeEvent.TouchEnd, () => {
      ui.tip_block_panel.active = false;
      UserCacheMgr.Ins.saveTodayData(ShowTipFlag, { isShow: true });
    });
    this.undo(() => this.stop());
    ui.tip_block_panel.active = !UserCacheMgr.Ins.getTodayData(ShowTipFlag);
  }

  private get board(): Board {
    return ActVIew343Config[this.config.board] ?? EMPTY_BOARD;
  }

  getPostion(x: number, y: number): Point {
    const [startX, startY] = this.board.startPoint;
    return { x: startX + x * GRID_WIDTH, y: startY + y * GRID_HEIGHT };
  }

  /** Returns the figure's position on a place; the first place follows the last. */
  private placeOf(index: number): Point {
    const { posArr } = this.board;
    const [[x, y]] = posArr[index % posArr.length]!;
    return this.getPostion(x, y);
  }

  override draw(): void {
    const { ui, config, data, rows, board } = this;
    this.stop();
    const folder = FOLDERS[config.board]?.board;
    ui.img_ground.source = folder ? `${folder}sea` : "";
    ui.bg_img.source = folder ? folder + config.board : "";
    Object.assign(ui.start_point, middleOf(board));
    this.initMapPos();
    ui.round.show(this, rows);
    ui.cur_round_lb.string = i18n`第${roundsOf(config, data) + 1}圈：${data.id}/${board.posArr.length}`;
    ui.throws.data = {
      captions: [i18n("掷一次"), i18n("掷十次")], cost: config.cost,
      onTry: (num) => {
        this.operate({ times: num }, (reward) => this.whenDataArrives(reward, ({ id, steps }, { id: start }) => {
          const { length } = board.posArr;
          // Some servers only tell where the figure stands now.
          this.play(reward, steps.length ? steps : [(id - start + length) % length]);
        }));
      },
    };
    ui.tip_big_reward_base_item.data = GeneralConfig.entityOf(config.round[0]);
    ui.tip_listView.dataProvider = this.cells.filter(({ building }) => building);
  }

  private get cells(): Act343RewardEntityVo[] {
    const { board, config } = this;
    const folder = FOLDERS[config.board]?.buildings ?? "";
    return config.cells.flatMap(({ index, rewards, building }) => {
      const [, buildingPlace] = board.posArr[index] ?? [];
      // Nothing stands on the first place.
      if (!index || !buildingPlace) return [];
      return { index, at: this.getPostion(...buildingPlace), rewards, building: rewards.length > 1 ? folder + building : "", board };
    });
  }

  private initMapPos(): void {
    const { ui, data, board } = this;
    ui.reward_show_layer.dataProvider = this.cells;
    ui.role.node.active = board.posArr.length > 0;
    this._curPosIndex = data.id;
    if (board.posArr.length) ui.role.stand(this.placeOf(data.id), this.placeOf(data.id + 1));
  }

  // Throws

  /** Animates the throws, one after another. */
  private play(reward: HeldReward, throws: readonly number[]): void {
    const stepList = this.board.posArr.length ? [...throws] : [];
    const isQuick = this.ui.throws.isSkipped || stepList.length > 1;
    const next = (): void => {
      const steps = stepList.shift();
      if (steps) return this._move(steps, isQuick, next);
      reward.show();
    };
    next();
  }

  private _move(steps: number, isQuick: boolean, done: () => void): void {
    const { role, dice_eff } = this.ui;
    const path = Array.from({ length: steps }, (_, i) => this.placeOf(this._curPosIndex + i + 1));
    const walk = (speed: number): void => role.moveTo(path, speed, (i) => {
      this._curPosIndex = (this._curPosIndex + 1) % this.board.posArr.length;
      if (!this._curPosIndex) this.cheer();
      if (i === steps - 1) this._moveDoneHandler(isQuick ? SECONDS.quickReward : SECONDS.reward, done);
    });
    if (isQuick) return walk(QUICK * MoveSpeed);
    const hideDieAndWalk = (): void => {
      dice_eff.node.active = false;
      walk(MoveSpeed);
    };
    const roll = (): void => {
      dice_eff.removeLoadCompletedHandle();
      AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
      for (let face = 1; face <= SIDES; face++) dice_eff.setSlotOpacity(slotOf(face), face === steps ? 255 : 0);
      dice_eff.playOnceAction("ui_touzi", () => {
        tween(dice_eff.node).delay(SECONDS.die).call(hideDieAndWalk).start();
      }, false);
    };
    dice_eff.node.active = true;
    if (dice_eff.isLoaded) roll();
    else dice_eff.setLoadCompletedHandle(roll);
  }

  private _moveDoneHandler(seconds: number, done: () => void): void {
    const { reward_show_layer, role } = this.ui;
    role.rest();
    const cell = reward_show_layer.dataProvider.findIndex(({ index }: Act343RewardEntityVo) => index === this._curPosIndex);
    reward_show_layer.getItemCompByIndex<Act343RewardEntity>(cell)?.playTaken();
    if (cell >= 0) AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    tween(role.node).delay(seconds).call(done).start();
  }

  /** Celebrates a completed round. */
  private cheer(): void {
    const { destination_eff, reach_des_label } = this.ui;
    const { node } = destination_eff;
    Object.assign(node, this.placeOf(0), { active: true });
    destination_eff.restart("ui_daoda");
    stopTweens(reach_des_label.node);
    Object.assign(reach_des_label.node, { y: 40, opacity: 255 });
    tween(reach_des_label.node)
      .to(0.7, { y: 110 })
      .to(0.3, { opacity: 0 })
      .call(() => {
        node.active = false;
      })
      .start();
  }

  private stop(): void {
    const { role, dice_eff, destination_eff, reach_des_label } = this.ui;
    role.stop();
    for (const node of [dice_eff.node, destination_eff.node, reach_des_label.node]) stopTweens(node);
    dice_eff.node.active = destination_eff.node.active = false;
  }

  // Around the board

  private preview(rewards: readonly Triple[], tip: string): void {
    openScreen("CommonRewardPreviewView", { entityList: new RewardList(mergeAmounts(rewards).flat()), tip });
  }

  private openMarket(): void {
    const record = ActivityElementLO.get(this.code);
    // Without a market of its own, the usual one opens.
    if (!record) PopMgr.Ins.show(i18n("找不到活动集市配置"));
    const market = record ? linkedActivity(this.code) : Act.FestivalExchangeShop;
    if (market) ActivityModule.Ins.openViewByCode(market);
    else PopMgr.Ins.show(i18n("找不到对应活动"));
  }
}

const entry = { view: ActView343, bar: paymentItems, litBy: linkedActivity };
activity(dice)([Act.Monopoly, 2343], { ...entry, ranks: { board: "ActView343Rank", prizes: "ActView343Reward" } });
activity(dice)([3343, 4343], { ...entry, ranks: { board: "ActView4343Rank", prizes: "ActView4343Reward" } });
