import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Row } from "@/rules/activity";
import { mooncakes } from "@/rules/activity/mooncakes";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { ScoreFlight } from "../../crystal_tower/ScoreFlight";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { activity } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import type { HeldReward } from "../HeldReward";

const TEN = 10;

const boxOf = (item: number): IEntityDataLoader => EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, item)!;

interface Line {
  item: number;
  eat(): void;
}

/** A kind of box, and how many the player eats at once. */
@RefClass
export class ActView18Box extends bind(ListItemRenderComponent<Line>, {
  icon: GameSprite, titleName: GameLabel, lb_num: GameLabel, ColorBtn: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.ColorBtn, () => this.data.eat());
  }

  override setData(line: Line): void {
    super.setData(line);
    const { icon, titleName, lb_num, ColorBtn } = this.ui;
    const { icon: picture, name, heldNum } = boxOf(line.item);
    icon.source = picture;
    titleName.string = name;
    lb_num.string = i18n`拥有：${heldNum}`;
    ColorBtn.string = i18n`吃${Math.max(Math.min(heldNum, TEN), 1)}个`;
  }
}

/** Boxes to eat: each brings a reward, and a star for the ladder. */
@RefClass
export class ActView18 extends bind(ActivityBasePanel<typeof mooncakes>, {
  plate: GameSprite, rewardList: ListView, bonus_points_pro_bar: commonProgressBar, btnNode: GameSprite,
  gp_tips: Node, lbTips_num: GameLabel, lbTips_name: GameLabel, lb_prize: GameLabel,
}) {
  private readonly flight = new ScoreFlight();
  /** Points that the bar shows; the others are added when the stars arrive. */
  private shownGrade = 0;

  override init(root: Node): void {
    super.init(root);
    this.flight.init(root);
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btnNode, () => this.step && this.tap(this.step));
    this.undo(() => {
      this.flight.onClose();
      stopTweens(this.ui.btnNode.node);
    });
  }

  /** The first step that hasn't been claimed, or the last one. */
  private get step(): Row | undefined {
    const steps = this.rows.filter(({ max }) => max);
    return steps.find(({ status }) => status !== Status.RECEIVED) ?? steps.at(-1);
  }

  override draw(): void {
    const { boxes } = this.config;
    this.ui.plate.source = boxOf(boxes[0]?.item ?? 0).icon;
    this.ui.rewardList.dataProvider = boxes.map(({ item }): Line => ({ item, eat: () => this.eat(item) }));
    if (!this.flight.waiting) this._updateProgress(this.data.grade);
  }

  private _updateProgress(grade: number): void {
    const { ui, step } = this;
    const max = step?.max ?? 0;
    this.shownGrade = grade;
    ui.bonus_points_pro_bar.init(grade, max);
    const [type, code, num] = step?.rewards?.[0] ?? [0, 0];
    const prize = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    const isReached = grade >= max;
    ui.gp_tips.active = !isReached;
    ui.lbTips_num.string = i18n`还差${Math.max(max - grade, 0)}积分`;
    ui.lbTips_name.string = i18n`可获得${prize?.name ?? ""}`;
    ui.btnNode.source = prize?.icon ?? "";
    ui.lb_prize.string = num ? NumberFormatUtils.formatNumStyle1(num) : "";
    UIUtils.wag(ui.btnNode.node, isReached);
    NoticeMgr.Ins.setNoticeImg(ui.btnNode.node, isReached, { x: 40, y: 40 });
  }

  private eat(item: number, most = TEN): void {
    const num = Math.min(boxOf(item).heldNum, most);
    if (!canPay([[Entity.EEntityTypeItem, item, 1]])) return;
    this.operate({ eat: item, num }, (reward) => this.whenDataArrives(reward, ({ grade }) => {
      const { node } = this.ui.plate;
      AudioMgr.Ins.playSound(AudioConfig.UI_OpenBox);
      tween(node).to(0.1, { scaleX: 1.15, scaleY: 0.85 }).to(0.15, { scaleX: 0.9, scaleY: 1.12 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
      this.flight.fan(num, () => this.showReward(reward, item, num, grade));
    }));
  }

  private showReward(reward: HeldReward, item: number, num: number, grade: number): void {
    const previousGrade = this.shownGrade;
    const gradePerStar = Math.floor((grade - previousGrade) / num);
    let nextNum = 0;
    reward.show({
      onClosed: () => this.flight.fly((stars) => this._updateProgress(stars < num ? previousGrade + stars * gradePerStar : grade)),
      mulConfig: {
        getTip1: () => i18n("确 定"),
        getTip2: () => {
          nextNum = Math.min(boxOf(item).heldNum, TEN);
          return nextNum ? i18n`再开${nextNum}次` : undefined;
        },
        confirmHandle: (count) => {
          UIMgr.Ins.close("CommonRewardView", true);
          // The reward may have brought more boxes than the button knew of.
          if (count > 1) this.eat(item, nextNum);
        },
      },
    });
  }
}

activity(mooncakes)([Act.MoonCakeEating, 1018], { view: ActView18, ranks: { board: "ActMidAutumnRank", prizes: "ActMidAutumnReward" } });
