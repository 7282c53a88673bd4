import { CrystalTowerLO } from "@/config/pve";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { CrystalTowerProxy } from "@/proxy/proxy/CrystalTowerProxy";
import { BagModule } from "../bag/BagModule";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { rewardPorts } from "../common/entites/EntityDataParser";
import { RewardList } from "../common/entites/RewardList";
import { GuideLockTypes, GuideModule } from "../guide/GuideModule";
import { CrystalTowerEventType, CrystalTowerModule } from "./CrystalTowerModule";
import { CrystalTurntableGridComp } from "./CrystalTurntableGridComp";
import { ScoreFlight } from "./ScoreFlight";

/** Pieces by place in the ring: quality, position, position of the crystals, and corners. */
const GRIDS = [
  { quality: 1, at: [-244, 65], badge: [-22, 41], shape: [[78, 115], [-102, 78], [-110, -22], [-67, -115], [111, 32], [111, 45]] },
  {
    quality: 2, at: [-180, -28], badge: [1.5, 28.5],
    shape: [[43, 138.5], [-132, 4], [-132, -24.5], [-49.3, -94], [59.8, -138.5], [131, 74.5], [131, 89.5], [130.5, 90.5]],
  },
  { quality: 5, at: [242, 67], badge: [15.5, 57.5], shape: [[-77, 115], [-110, 45], [-110, 26], [65, -116], [109, -17], [104, 77]] },
  { quality: 4, at: [178, -27], badge: [-14.5, 24.5], shape: [[-46, 138], [-130, 90], [-130, 70], [-56, -140], [130, -18], [130, 4]] },
  { quality: 3, at: [1, -58], badge: [-9, 9], shape: [[-54, 122], [-125, -86], [0, -124], [125, -86], [54, 122]] },
] as const;
const MAX_AT_ONCE = 10;
/** Lowest position of the pedestal, and seconds to reach it. */
const PEDESTAL = { low: -180, seconds: 0.2 };
/** Rewards that aren't listed: the score, which is shown above, and achievement points. */
const UNLISTED_REWARDS = [
  { type: Entity.EEntityTypeMoney, code: Currency.EPropertyTypeCrystalTower },
  { type: Entity.EEntityTypeExp, code: Exp.EExpTypeSecondAchievement },
];
/** Milestones to report, by the crystal opened. */
const REPORTS: Readonly<Record<number, ReportType>> = {
  34200001: ReportType.FirstOpenGreenCrystal,
  34200002: ReportType.FirstOpenBlueCrystal,
};
const MODEL = "crystal_tower/spine/ui_baoxiang_dongxiao/ui_baoxiang_dongxiao";
/** By place in the ring. */
const SELECT_SOUNDS = [
  AudioConfig.UI_SelectBox1, AudioConfig.UI_SelectBox2, AudioConfig.UI_SelectBox3, AudioConfig.UI_SelectBox4, AudioConfig.UI_SelectBox5,
] as const;

const boxOf = ({ data }: CrystalTurntableGridComp): IEntityDataLoader => data.rewardInfo.costs.entites.get(0)!;

/** Crystals of five colours: break them open, up to ten at a time. */
@RefClass
export class CrystalTurntableMainView extends bind(BaseView, {
  img_dizuo: Node,
  gp_grid: Node,
  bonus_points_pro_bar: commonProgressBar,
  exchange_btn: GameButton,
  exchange_icon: GameSprite,
  bouns_red_point: Node,
  difference: Node,
  difference_count_lb: GameRichText,
  lb_box_info: GameLabel,
  box_name: GameLabel,
  btn_ope: CommonButtonComponent,
  box_img: GameSpine,
  box_num: GameLabel,
  help_btn: HelpButtonComponent,
  drift_parent: Node,
  block_panel: Node,
}) {
  override skinName = "crystal_tower/prefabs/view/crystal_turntable_main_view";
  override isOpaque = true;
  override isPlayDefaultCloseSound = false;
  /** Place of the selected crystal in the ring. */
  private index = 0;
  /** The pedestal is on its way down. */
  private isSinking = false;
  /** Rewards of the crystals that are breaking. */
  private openedRewards: RewardList | undefined;
  /** The score that the bar shows. */
  private shownScore = 0;
  private readonly flight = new ScoreFlight();
  private grids: CrystalTurntableGridComp[] = [];

  override init(root: Node): void {
    this.flight.init(root);
    this.ui.box_img.source = MODEL;
    const { rows } = CrystalTowerLO;
    this.grids = this.ui.gp_grid.children.map((node, index) => {
      const { quality, at, badge, shape } = GRIDS[index]!;
      [node.x, node.y] = at;
      const grid = node.getComponent(CrystalTurntableGridComp)!;
      grid.data = { index, quality, badge, shape: shape.map(([x, y]) => ({ x, y })), rewardInfo: rows[quality - 1]! };
      return grid;
    });
  }

  override addEvents(): void {
    const { btn_ope, exchange_btn } = this.ui;
    this.listen(CrystalTowerModule.Ins, CrystalTowerEventType.ClickGrid, (_event, [{ index }]) => this.choose(index));
    this.listen(CrystalTowerModule.Ins, CrystalTowerEventType.InfoUpdate, this.showScore);
    this.listen(CommonModule.Ins, CommonModuleEventType.CloseCommonRewardView, this.onRewardsSeen);
    this.onPress(btn_ope, this.open);
    this.onPress(exchange_btn, this.exchange);
    for (const { code } of this.grids.map(boxOf)) {
      BagModule.Ins.addItemListen(code, this.showBoxes, this);
      this.undo(() => BagModule.Ins.removeItemListen(code, this.showBoxes, this));
    }
  }

  override updateView(): void {
    AudioMgr.Ins.playBgm(AudioConfig.StoreBgm);
    this.showBoxes();
    this.showScore();
    this.showBox();
  }

  override onClose(): void {
    const { openedRewards: rewards, ui } = this;
    this.openedRewards = undefined;
    this.index = 0;
    this.isSinking = false;
    stopTweens(ui.img_dizuo);
    ui.img_dizuo.y = 0;
    ui.btn_ope.enabled = ui.box_num.node.active = true;
    this.flight.onClose();
    UIUtils.wag(ui.exchange_btn.node, false);
    AudioMgr.Ins.playSound(AudioConfig.UI_Switch);
    AudioMgr.Ins.stopBgm(true);
    if (rewards) rewardPorts.show({ entityList: rewards });
  }

  // For the tutorial

  get getSelectCrystalQuality(): number {
    return GRIDS[this.index]!.quality;
  }

  getCrystalElmByQuality(quality: number): Node | undefined {
    return this.grids.find(({ data }) => data.quality === quality)?.node;
  }

  get isPlayingAnimation(): boolean {
    return !!this.openedRewards || this.isSinking || this.ui.img_dizuo.y !== 0;
  }

  // The boxes

  private get box(): IEntityDataLoader {
    return boxOf(this.grids[this.index]!);
  }

  /** Selects a crystal. The pedestal sinks, and comes up with the latest choice. */
  private choose(index: number): void {
    if (index === this.index || this.openedRewards) return;
    this.index = index;
    this.showBoxes();
    if (this.isSinking) return;
    AudioMgr.Ins.playSound(SELECT_SOUNDS[index]!);
    const { img_dizuo, box_num, btn_ope } = this.ui;
    const showChosenBox = (): void => {
      this.isSinking = false;
      this.showBox();
    };
    const finish = (): void => {
      btn_ope.enabled = box_num.node.active = true;
    };
    this.isSinking = true;
    btn_ope.enabled = box_num.node.active = false;
    stopTweens(img_dizuo);
    tween(img_dizuo)
      .to((PEDESTAL.seconds * (img_dizuo.y - PEDESTAL.low)) / -PEDESTAL.low, { y: PEDESTAL.low })
      .call(showChosenBox)
      .to(PEDESTAL.seconds, { y: 0 })
      .call(finish)
      .start();
  }

  private showBoxes(): void {
    const { box_name, lb_box_info, btn_ope, box_num, help_btn } = this.ui;
    for (const grid of this.grids) {
      grid.isSelect = grid.data.index === this.index;
      grid.boxNum = boxOf(grid).hasNum;
    }
    const { name, hasNum } = this.box;
    box_name.string = name;
    const { desc, crystalContent } = this.grids[this.index]!.data.rewardInfo;
    lb_box_info.string = desc;
    help_btn.content = crystalContent;
    box_num.string = `x${hasNum}`;
    btn_ope.string = hasNum ? i18n`开启${Math.min(hasNum, MAX_AT_ONCE)}个` : i18n("没有宝箱");
    UIUtils.setGrey(btn_ope.node, !hasNum);
  }

  private showBox(): void {
    const { box_img } = this.ui;
    box_img.setSkin(`baoxiang_${this.getSelectCrystalQuality}`);
    box_img.restartLoop("ui_baoxiang_gx");
  }

  private open(): void {
    if (this.isPlayingAnimation || GuideModule.Ins.isLock(GuideLockTypes.CrystalViewRoll)) return;
    if (!this.box.hasNum) return PopMgr.Ins.show(i18n("暂无宝箱"));
    AudioMgr.Ins.playSound(AudioConfig.UI_OpenBox);
    this.breakOpen();
  }

  private breakOpen({ code, hasNum } = this.box, most = MAX_AT_ONCE): void {
    const num = Math.min(hasNum, most);
    const rewardCallback = (rewards: RewardList): void => this.onOpened(rewards, code, num);
    BagProxy.Ins.UsePropBySortRequest({ code, num }, [{ isUseCrystal: true, rewardCallback, useCount: num, useItemCode: code }]);
  }

  /** Shows the rewards. The box only plays if no pop-up covers it. */
  private onOpened(rewards: RewardList, code: number, count: number): void {
    const report = REPORTS[code];
    if (report) SDKMgr.Ins.nodeRecord(report);
    const listedRewards = rewards.cloneJsList().filter(
      (reward) => !UNLISTED_REWARDS.some((unlisted) => unlisted.type === reward.type && unlisted.code === reward.code),
    );
    const list = new RewardList(listedRewards.flatMap((reward) => [reward.type, reward.code, reward.num]));
    // The screen was closed: no button to open more.
    if (!UIMgr.Ins.isOpen("CrystalTurntableMainView")) return rewardPorts.show({ entityList: list });
    if (UIMgr.Ins.isOpen("CommonRewardView")) return this.showRewards(list);
    this.openedRewards = list;
    const { box_img, box_num, block_panel } = this.ui;
    block_panel.active = true;
    box_num.node.active = false;
    this.undo(playOnce(box_img, "ui_baoxiang_dongxiao", () => {
      this.showBox();
      box_num.node.active = true;
      this.flight.fan(count, () => {
        this.openedRewards = undefined;
        this.showRewards(list);
      });
    }));
  }

  private showRewards(entityList: RewardList): void {
    // Read now, as the pop-up may outlast the page.
    const { box } = this;
    const nextCount = Math.min(box.hasNum, MAX_AT_ONCE);
    const nextText = nextCount ? i18n`再开${nextCount}次` : "";
    rewardPorts.show({
      entityList,
      mulConfig: {
        getTip1: () => i18n("确定"),
        getTip2: () => nextText,
        // It gets 1 for the first button, and 10 for the second even if fewer are left.
        confirmHandle: (count) => (count > 1 ? this.breakOpen(box, nextCount) : UIMgr.Ins.close("CommonRewardView")),
      },
    });
  }

  // The score

  /** Flies the points of the opened crystals to the bar. */
  private onRewardsSeen(): void {
    const { waiting } = this.flight;
    if (!waiting) return this.showScore();
    const { need, have } = CrystalTowerModule.Ins.score;
    const oldScore = this.shownScore;
    const scorePerPoint = Math.max(0, have - oldScore) / waiting;
    this.flight.fly((count) => {
      if (count === waiting) this.showScore();
      else this.ui.bonus_points_pro_bar.init(Math.floor(oldScore + scorePerPoint * count), need);
    });
  }

  private showScore(): void {
    const { bonus_points_pro_bar, exchange_icon, exchange_btn, bouns_red_point, difference, difference_count_lb } = this.ui;
    const { need, have, prize } = CrystalTowerModule.Ins.score;
    this.shownScore = have;
    bonus_points_pro_bar.init(have, need);
    exchange_icon.source = prize?.icon ?? "";
    const isReached = have >= need;
    bouns_red_point.active = isReached;
    exchange_btn.enabled = isReached;
    UIUtils.wag(exchange_btn.node, isReached);
    UIUtils.setBlack(exchange_btn.node, !isReached, 0.5);
    difference.active = !isReached;
    const missing = `<color=#90ff7a>${i18n`${need - have}积分`}</color>`;
    difference_count_lb.string = isReached ? "" : i18n`还差${missing}领取${prize?.name ?? ""}`;
  }

  private exchange(): void {
    const { need, have, target } = CrystalTowerModule.Ins.score;
    if (target && have >= need) CrystalTowerProxy.Ins.ReceiveTargetRewardRequest({ code: target.id }, [() => this.showScore()]);
  }
}
