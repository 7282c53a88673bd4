import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { type ActivityContext, hasClaimable, isClaimable } from "@/rules/activity";
import { orderOf, pass } from "@/rules/activity/pass";
import { challenges } from "@/rules/activity/tasks";
import { mergeAmounts } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { CanyonEventType, CanyonModule } from "../../canyon/CanyonModule";
import { ChampionModule, ChampionModuleEventType } from "../../champion/ChampionModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { HangUpModule } from "../../hangup/HangUpModule";
import { NoticeType } from "../../notice/NoticeType";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { PassBoard } from "./PassBoard";
import { hasPass, isPassRunning, passEntry } from "./passEntry";
import { PassLevels } from "./PassLevels";
import { passLook } from "./passLooks";
import { PassOffer } from "./PassOffer";

/** Types of experience that advance the passes of modes, by activity. */
const EXPS: Readonly<Record<number, Exp | undefined>> = {
  [Act.ModuleWarOrder]: Exp.EExpTypeSeasonArenaWarOrder,
  [Act.TrialBossOrder]: Exp.EExpTypeTrialBossWarOrder,
  [Act.DailyFortressWarOrder]: Exp.EExpTypeDailyFortressWarOrder,
};

/** A pass that is opened from the screen of the mode that advances it. */
@RefClass
export class PassPanel extends bind(ActivityBasePanel<typeof pass>, { board: PassBoard, btn_source: CommonButtonComponent }) {
  override skinName = "activity/prefabs/pass/panel";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_source, this._onGetPathBtnTap);
  }

  override draw(): void {
    this.ui.btn_source.node.active = !!EXPS[this.code];
    this.ui.board.data = this;
  }

  onNewOrder(): void {
    this.close();
  }

  /** Shows where the pass's experience comes from. */
  private _onGetPathBtnTap(): void {
    const data = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeExp, EXPS[this.code]!)!;
    openScreen("ItemDetailView", { data, showAccess: true });
  }
}

/** The pass of the arena, or that of the bosses. */
@RefClass
export class ActView33 extends bind(PassPanel, { state: GameSprite }) {
  override draw(): void {
    super.draw();
    const { panel, strip } = passLook(this.code);
    this.root.getComponent(GameSprite)!.source = panel!;
    this.ui.state.source = strip!;
  }
}

@RefClass
export class ActView2033 extends PassPanel {
  override skinName = "activity/prefabs/views/ActView2033";
}

@RefClass
export class ActView426 extends PassPanel {
  override skinName = "activity/prefabs/views/ActView426";
}

@RefClass
export class ActView26 extends PassPanel {}

@RefClass
export class ActView26RewardView extends PassOffer {
  static readonly demo = { activityCode: 26 };
}

@RefClass
export class ActView33RewardView extends PassOffer {
  static readonly demo = { activityCode: 33 };
}

@RefClass
export class ActView33BuyLevelView extends PassLevels {
  static readonly demo = { activityCode: 33 };
}

@RefClass
export class ActView426RewardView extends PassOffer {
  static readonly demo = { activityCode: 426 };
  override skinName = "activity/prefabs/views/ActView426RewardView";
}

/** A pass on a page of its own, which shows the end time because its window doesn't. */
@RefClass
export class ActView5 extends bind(ActivityBaseView<typeof pass>, { board: PassBoard, lb_time: GameLabel }) {
  override skinName = "activity/prefabs/views/ActView5";

  override draw(): void {
    this.ui.board.data = this;
    this.decorateTimer(this.ui.lb_time);
  }
}

@RefClass
export class ActView5Reward extends PassOffer {
  static readonly demo = { activityCode: 5 };
}

/** A pass that advances by the challenges on the page beside it (306). */
@RefClass
export class ActView303 extends bind(ActivityBaseView<typeof pass>, { board: PassBoard, heroModel: HeroDynamicModel }) {
  override draw(): void {
    this.ui.board.data = this;
    this.updateTopModel();
  }

  updateTopModel(): void {
    this.ui.heroModel.avatar = honourHero();
  }
}

/** The avatar that presents the pass on both pages. */
function honourHero(): number {
  const context = ActivityModule.Ins.contextOf(Act.HonorOrder, pass);
  return Number((context && orderOf(context))?.model ?? 0);
}

/** The challenges that advance it. */
@RefClass
export class ActView306 extends bind(ActCommonListView<typeof challenges>, { heroModel: HeroDynamicModel }) {
  override skinName = "activity/prefabs/views/ActView306";

  override draw(): void {
    super.draw();
    this.ui.heroModel.avatar = honourHero();
  }
}

@RefClass
export class ActView303Reward extends PassOffer {
  static readonly demo = { activityCode: 303 };
}

/** Offers the pass of the idle stages, with all its rewards in one list. */
@RefClass
export class ActView5Jump extends PassOffer {
  static readonly demo = { activityCode: 5, isGo: true };
  override skinName = "activity/prefabs/views/ActView5Jump";

  protected override get gain(): string {
    return i18n`直到第${orderOf(this)!.after}关`;
  }

  override draw(): void {
    super.draw();
    const { levels } = orderOf(this)!;
    const rewards = levels.flatMap(({ free, paid }) => [...free, ...paid]);
    this.ui.list_later.dataProvider = GeneralConfig.convertRewardList(mergeAmounts(rewards));
    this.ui.gp_now.active = false;
    this.ui.gp_later.active = true;
  }
}

/** Whether any reward is still unclaimed. */
const hasUnclaimedRewards = ({ rows }: ActivityContext<typeof pass>): boolean =>
  rows.some(({ kind, status }) => (kind === "free" || kind === "paid") && status !== Status.RECEIVED);

const ofModes = { ...passEntry(ActView33, ActView33RewardView), isOpen: isPassRunning };
activity(pass)([33], { ...ofModes, parentDots: [NoticeType.ArenaMain] });
activity(pass)([1033], {
  ...ofModes,
  parentDots: [NoticeType.trailBossEntry],
  isOpen: (context) => UnlockMgr.Ins.checkPass(Feature.TrialBoss).allow && isPassRunning(context),
});
// Unlike the others, its offer doesn't open by itself.
activity(pass)([2033], { ...ofModes, view: ActView2033, offer: undefined, parentDots: [NoticeType.DailyFortress] });
activity(pass)([426], {
  ...passEntry(ActView426, ActView426RewardView),
  externalData: () => (CanyonModule.Ins.stageInfo ? { level: CanyonModule.Ins.passedStages } : {}),
  onEnterGame() {
    CanyonModule.Ins.addListener(CanyonEventType.StageInfoUpdate, () => ActivityModule.Ins.refresh([Act.CanyonWarOrder]));
  },
  parentDots: [NoticeType.Canyon],
  getEndDt: ({ endDt }) => endDt,
  /** Open from one stage on, until all rewards are claimed. */
  isOpen: (context) => hasPass(context) && hasUnclaimedRewards(context) && context.data.level >= context.config.orders[0]!.after,
  /** The red dot stays until the pass is bought. */
  noticeFunc: ({ data, rows }) => !data.isPurchase || rows.some(isClaimable),
});
activity(pass)([26], {
  ...passEntry(ActView26, ActView26RewardView),
  externalData: ({ level }) => ({ level: ChampionModule.Ins.championInfo ? ChampionModule.Ins.floor - 1 : level }),
  isOpen: isPassRunning,
  noticeFunc: hasClaimable,
  parentDots: [NoticeType.Champion],
  onEnterGame() {
    ChampionModule.Ins.addListener(ChampionModuleEventType.ChampionInfoUpdate, () => ActivityModule.Ins.refresh([Act.ChampionWarOrder]));
  },
});
activity(pass)([5], {
  ...passEntry(ActView5, ActView5Jump),
  externalData: () => ({ level: HangUpModule.Ins.challengeInfo?.record ?? 0 }),
  getEndDt: ({ endDt }) => endDt,
  isOpen: (context) => hasPass(context) && hasUnclaimedRewards(context),
  offer: ({ data }) => (data.isPurchase ? undefined : { once: "day" }),
  noticeFunc: hasClaimable,
  parentDots: [NoticeType.Act5_Entrance],
});
activity(pass)([303], { ...passEntry(ActView303, ActView303Reward), noticeFunc: hasClaimable });
activity(challenges)([306], { view: ActView306 });
