import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { HangUpCompetitionInspireLO } from "@/config/hangup";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { isUnderWay, requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { type AttrChange, changesByType } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

/** Levels bought at once if the player can afford them. */
const LEVELS_AT_ONCE = 5;
/** Seconds until a tap counts again. */
const TAP_SECONDS = 0.5;
/** Key of the purchase under way. */
const PURCHASE = "inspire";

const currentLevel = (): number => TournamentModule.Ins.InspireInfo.level ?? 0;

function attributeChanges(oldLevel: number, newLevel: number): AttrChange[] {
  const oldAttributes = HangUpCompetitionInspireLO.get(oldLevel)?.attr;
  const newAttributes = HangUpCompetitionInspireLO.get(newLevel)?.attr;
  const suffixes = { leftAttrSuffix: oldLevel ? "%" : "", rightAttrSuffix: "%" };
  return changesByType(oldAttributes, newAttributes).map((row) => ({ ...row, ...suffixes }));
}

/** Returns a row for the level, and one for each attribute. */
const changeRows = (oldLevel: number, newLevel: number): [AttrChange, ...AttrChange[]] => [
  { name: i18n("鼓舞等级："), leftAttr: oldLevel, rightAttr: newLevel },
  ...attributeChanges(oldLevel, newLevel).map((row, i) => ({ ...row, showBackground: i % 2 === 0 })),
];

interface Offer {
  /** Number of levels. */
  count: number;
  price: Triple;
}

function offerOf(levels: readonly HangUpCompetitionInspireLO[]): Offer {
  const [type, code] = HangUpCompetitionInspireLO.get(1)!.costs[0]!;
  const amount = levels.reduce((sum, { costs }) => sum + costs[0]![2], 0);
  return { count: levels.length, price: [type, code, amount] };
}

/** Inspires the team, by one level or by several. */
@RefClass
export class InspireView extends bind(BasePanel, { gp_rewards: ListView, btn_up: ColorCostBtnComponent }) {
  override skinName = "Tournament/prefabs/views/InspireView";
  private oldLevel = 0;
  /** What the button says. Coins that have come in since don't change it. */
  private offer!: Offer;
  private lastTapTime = -TAP_SECONDS;

  override addEvents(): void {
    const { btn_up } = this.ui;
    // A tap before the answer is told to wait.
    btn_up.awaitsReplies = false;
    this.onPress(btn_up, this.buy);
    this.listen(TournamentModule.Ins, TournamentModuleEventType.updateInspireView, this.respView);
    this.onLateReply(() => this.updateView());
  }

  override updateView(): void {
    const { gp_rewards, btn_up } = this.ui;
    this.oldLevel = currentLevel();
    this.offer = this.nextOffer();
    const { count, price } = this.offer;
    if (!count) return this.close();
    btn_up.cost = [price];
    btn_up.string = i18n`升级x${count}`;
    gp_rewards.dataProvider = changeRows(this.oldLevel, this.oldLevel + count);
  }

  /** The next level, or several if the player can afford them. */
  private nextOffer(): Offer {
    const nextLevels = HangUpCompetitionInspireLO.rows.filter(({ level }) => level > this.oldLevel);
    const several = offerOf(nextLevels.slice(0, LEVELS_AT_ONCE));
    const canBuySeveral = several.count === LEVELS_AT_ONCE && EntityDataLoader.Ins.checkEnough([several.price]);
    return canBuySeveral ? several : offerOf(nextLevels.slice(0, 1));
  }

  private buy(): void {
    const now = TimeMgr.Ins.realTime;
    if (now - this.lastTapTime <= TAP_SECONDS || isUnderWay(PURCHASE)) return PopMgr.Ins.show(i18n("操作频繁"));
    this.lastTapTime = now;
    const { count, price } = this.offer;
    if (EntityDataLoader.Ins.checkEnough([price], true)) requestOnce(PURCHASE, () => TournamentModule.Ins.InspireRequest(count));
  }

  private respView(): void {
    // A tap right after the answer was meant before it.
    this.lastTapTime = TimeMgr.Ins.realTime;
    const hadOneLevelLeft = this.oldLevel + 1 >= HangUpCompetitionInspireLO.store.length;
    if (hadOneLevelLeft) PopMgr.Ins.addMidMsg(i18n("已到达最高等级"));
    else openScreen(InsprieSuccessView, this.oldLevel);
    this.updateView();
  }
}

@RefClass
export class InsprieSuccessView extends GrowthSuccessView<number> {
  static override readonly demo = 0;

  protected getContent(oldLevel: number): GrowthContent {
    return { title: i18n("鼓舞成功"), model: SummonerUtils.getSummonerSkinPath(), rows: attributeChanges(oldLevel, currentLevel()) };
  }
}

/** Shows what the highest level gives. */
@RefClass
export class InspireMaxView extends bind(BasePanel, { gp_rewards: ListView }) {
  override skinName = "Tournament/prefabs/views/InspireMaxView";

  override updateView(): void {
    const [levelRow, ...attributeRows] = changeRows(currentLevel(), currentLevel());
    const signedRows = attributeRows.map((row) => ({ ...row, leftAttr: `+${row.leftAttr}` }));
    this.ui.gp_rewards.dataProvider = [levelRow, ...signedRows].map((row) => ({ ...row, needHide: true }));
  }
}
