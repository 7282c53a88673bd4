import { EffectPool } from "@/component/effects/EffectPool";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ease } from "@/engine/ease";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { Act362RatType as Kind, COVERED, HOLES, isEmpty, moles, type MolesData, specialOf } from "@/rules/activity/moles";
import { isLive } from "@/rules/activity/timedOffers";
import { mergeAmounts } from "@/rules/costs";
import { CommonRewardsDetailComp } from "../../common/CommonRewardsDetailComp";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { rewardPorts } from "../../common/entites/EntityDataParser";
import { RewardList } from "../../common/entites/RewardList";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import type { Rats } from "./ActView362Item";
import { type BoardLook, MoleBoard } from "./MoleBoard";
import { giftEntry, openGifts } from "./moleGifts";
import { actionsOf, AnimType, LENGTHS, SPECIAL } from "./MoleQueue";

/** Automatic mode: speed factor, and seconds between two strikes. */
const AUTO = { speed: 1.5, pause: 0.4 };
const modelsAt = (folder: string, { normal, queen, king }: { normal: string; queen: string; king: string }): Rats["models"] => ({
  [Kind.Normal]: folder + normal, [Kind.Queen]: folder + queen, [Kind.King]: folder + king,
});
const MOLE_ANIMATIONS = { up: "chuxian", idle: "daiji", down: "xiaoshi", hit: "shouji" };

/** Moles to whack; a queen and a king protect them. */
@RefClass
export class ActView362 extends bind(ActivityBaseView<typeof moles>, {
  lb_queen: GameLabel, lb_king: GameLabel, btn_queen: GameButton, btn_king: GameButton, detail: CommonRewardsDetailComp,
  board: MoleBoard, flights: EffectPool,
  btn_gift: CommonButtonComponent, btn_auto: CommonButtonComponent, conver_btn: CommonButtonComponent, node_black: GameButton,
}) {
  override skinName = "activity/prefabs/views/362/ActView362";
  readonly look: BoardLook = {
    rats: {
      ...MOLE_ANIMATIONS,
      models: modelsAt("activity/new_ui/362/spine/", { normal: "DS_01/DS_01", queen: "DS_03/DS_03", king: "DS_02/DS_02" }),
    },
    swing: "ui_dadishu",
    hasBurst: true,
  };
  /** Whether the automatic mode is on, and the hole that it struck last. */
  private _isOneTap = false;
  private _curTapIndex = 0;
  /** Holes tapped during a strike. */
  private nextHoles: number[] = [];
  /** Rewards of the current automatic run. */
  private autoRewards: Triple[] = [];

  protected protectionText(protector: string): string {
    return i18n`${protector}在保护普通地鼠安危`;
  }

  protected nameOf(kind: Kind): string {
    return kind === Kind.Queen ? i18n("鼠后") : i18n("鼠王");
  }

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.onPick(ui.board.ui.holes, (_hole, index) => this._clickIndex(index + 1));
    this.onPress(ui.board.ui.special, () => this._clickIndex(SPECIAL));
    this.onPress(ui.btn_gift, () => openGifts(this.code));
    this.onPress(ui.btn_auto, this.startAuto);
    this.linkActivity(ui.conver_btn, this.market);
    this.onPress(ui.btn_queen, () => this.showRewards(ui.btn_queen, this.config.t_const.reward_q));
    this.onPress(ui.btn_king, () => this.showRewards(ui.btn_king, this.config.t_const.reward_k));
    this.onPress(ui.node_black, this.stop);
    ui.board.begin(this);
    this.undo(() => {
      ui.board.end();
      ui.flights.clear();
      this.stop();
    });
    ui.node_black.node.active = false;
    this.nextHoles = [];
  }

  private showRewards({ node }: GameButton, rewards: readonly Triple[] | null | undefined): void {
    this.ui.detail.showRewards([...(rewards ?? [])], node.toWorld(), { x: 0, y: -150 });
  }

  private get market(): number {
    return this.config?.t_const.ext_code ?? 0;
  }

  override draw(): void {
    const { ui } = this;
    const hasGift = this.rows.some(isLive);
    ui.btn_gift.node.active = hasGift;
    NoticeMgr.Ins.setNoticeImg(ui.btn_gift.node, hasGift, { x: 84, y: 22 }, 0.6);
    ui.conver_btn.node.active = this.market > 0;
    // While it plays, the board refreshes itself.
    if (ui.board.isPlaying) return;
    this.showCounters();
    ui.board.draw();
  }

  private showCounters(): void {
    const { t_const } = this.config;
    const { lastQueenNum, lastKingNum } = this.data;
    this.ui.lb_queen.string = `${lastQueenNum}/${t_const.hit_num_q}`;
    this.ui.lb_king.string = `${lastKingNum}/${t_const.hit_num_k}`;
  }

  // Strikes

  _clickIndex(hole: number): void {
    const { config, data } = this;
    const special = specialOf(config, data);
    const isCovered = !!special && COVERED.includes(hole);
    if (!isCovered && isEmpty(data, hole)) return;
    const isProtected = !!special && !isCovered;
    if (isProtected) PopMgr.Ins.show(this.protectionText(this.nameOf(special)));
    if (isProtected || !canPay(config.t_const.cost)) {
      // The player is told once, not for each hole tapped meanwhile.
      this.nextHoles = [];
      return;
    }
    const request = this.operate({ pos: hole }, (reward) => this.whenDataArrives(reward, (now, before) => {
      this.play(hole, reward, now, before);
    }));
    // Without a request, another strike is still under way.
    if (!request) this.nextHoles.push(hole);
    request?.whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) this.giveUp();
    });
  }

  /** Called when a strike is refused or its reply is lost. */
  private giveUp(): void {
    this.nextHoles = [];
    this.stop();
  }

  private play(struckHole: number, reward: HeldReward, now: MolesData, before: MolesData): void {
    const rewards = reward.loaders.map(({ type, code, num }): Triple => [type!, Number(code), num!]);
    const { actions, extraSeconds } = actionsOf(this.config, before, now, struckHole, rewards);
    this.ui.board.play(actions, this._isOneTap ? AUTO.speed : 1);
    reward.apply();
    // The next strike needs the data that this one has changed.
    this.applyShownData(now);
    if (this._isOneTap) {
      this.nextHoles = [];
      this.autoRewards.push(...rewards);
      this.after(AUTO.pause + extraSeconds, () => this._tapNext());
    }
    while (this.nextHoles.length && !this.isBusy) this._clickIndex(this.nextHoles.shift()!);
  }

  // Automatic mode

  private startAuto(): void {
    this._isOneTap = this.ui.node_black.node.active = true;
    this._curTapIndex = 0;
    this._tapNext();
  }

  private _tapNext(): void {
    if (!this._isOneTap) return;
    // Pauses while a window covers the field: the player could neither see nor stop the spending.
    if (UIMgr.Ins.isCovered(this.ui.board.node)) {
      this.after(AUTO.pause, () => this._tapNext());
      return;
    }
    const { config, data } = this;
    if (!EntityDataLoader.Ins.checkEnough(config.t_const.cost)) {
      PopMgr.Ins.show(i18n("道具不足，已停止一键探索"));
      return this.stop();
    }
    if (specialOf(config, data)) return this._clickIndex(SPECIAL);
    const holesFromHere = Array.from({ length: HOLES }, (_, i) => ((this._curTapIndex + i) % HOLES) + 1);
    const nextHole = holesFromHere.find((hole) => !isEmpty(data, hole));
    this._curTapIndex = nextHole ?? 0;
    if (nextHole) this._clickIndex(nextHole);
  }

  private stop(): void {
    this._isOneTap = this.ui.node_black.node.active = false;
    const rewards = mergeAmounts(this.autoRewards).flat();
    this.autoRewards = [];
    if (rewards.length) rewardPorts.show({ entityList: new RewardList(rewards) });
  }

  // Called by the board

  /** Rewards hop out of the hole, one after the other, and fly to the queen's counter. */
  flyRewards(rewards: readonly Triple[], hole: Node, scale: number): void {
    const { flights, lb_queen } = this.ui;
    const from = flights.node.toLocal(hole.toWorld());
    const goal = flights.node.toLocal(lb_queen.node.toWorld());
    for (const [i, reward] of rewards.entries()) {
      const node = this.lendReward(reward, from);
      const { x, y } = from;
      tween(node)
        .delay(0.2 + (0.5 * i) / scale)
        .set({ scaleX: 0.5, scaleY: 0.5 })
        .to(0.15 / scale, { y: y + 10, scaleX: 1, scaleY: 1 })
        .to(0.15 / scale, { y })
        .to(0.15 / scale, { y: y - 10 })
        .to(0.15 / scale, { x, y })
        .to(0.2 / scale, { ...goal, scaleX: 0.3, scaleY: 0.3 }, { ease: ease.inCubic })
        .call(() => {
          flights.giveBack(node);
          this.showCounters();
        })
        .start();
    }
  }

  private lendReward([type, code, num]: Triple, from: Point): Node {
    const node = this.ui.flights.lend(from);
    node.find("icon")!.getComponent(GameSprite)!.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    node.find("num")!.getComponent(GameLabel)!.string = `x${num}`;
    Object.assign(node, { scaleX: 0, scaleY: 0 });
    return node;
  }
}

/** The Halloween edition, with darts. */
@RefClass
export class ActView1362 extends ActView362 {
  override skinName = "activity/prefabs/views/1362/ActView1362";
  override readonly look: BoardLook = {
    rats: {
      ...MOLE_ANIMATIONS,
      models: modelsAt("activity/new_ui/1362/spine/", {
        normal: "dishu_01/dishu_01", queen: "dishu_02/dishu_02", king: "dishu_03/dishu_03",
      }),
    },
    swing: "ui_feibiao",
    hasBurst: true,
  };
}

/** The edition with lanterns to put out. */
@RefClass
export class ActView2362 extends ActView362 {
  override skinName = "activity/prefabs/views/2362/ActView2362";
  override readonly look: BoardLook = {
    rats: {
      models: modelsAt("activity/new_ui/2362/spine/", { normal: "DLG_01/DLG_01", queen: "DLG_02/DLG_02", king: "DLG_03/DLG_03" }),
      up: "fuhuo", idle: "daiji", down: "siwang", hit: "shouji", fallen: "activity/new_ui/2362/fallen", isLit: true,
    },
    swing: "ui_zdlg",
    hasBurst: false,
    lengths: { ...LENGTHS, [AnimType.Up]: [0.3, 0.7] },
  };

  protected override protectionText(protector: string): string {
    return i18n`${protector}在保护普通灯笼安危`;
  }

  protected override nameOf(kind: Kind): string {
    return kind === Kind.Queen ? i18n("灯后") : i18n("灯王");
  }
}

const entry: typeof giftEntry = { ...giftEntry, ranks: { board: "ActView362Rank", prizes: "ActView362Reward" } };
activity(moles)([Act.WhacMole], { ...entry, view: ActView362 });
activity(moles)([Act.WhacMole1], { ...entry, view: ActView1362 });
activity(moles)([ActCodeEnum.Act2362], { ...entry, view: ActView2362 });
