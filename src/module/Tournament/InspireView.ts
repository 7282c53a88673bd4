import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { HangUpCompetitionInspireLO } from "@/config/hangup";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { type AttrChange, stepChanges } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

/** Levels bought at once if the player can afford them. */
const MANY = 5;

const levelNow = (): number => TournamentModule.Ins.InspireInfo.level ?? 0;

/** Returns the attribute changes between two levels. */
function changes(before: number, now: number): AttrChange[] {
  const [old, next] = [before, now].map((level) => HangUpCompetitionInspireLO.get(level)?.attr);
  const suffixes = { leftAttrSuffix: before ? "%" : "", rightAttrSuffix: "%" };
  return stepChanges(old, next).map((row, i) => ({ ...row, ...suffixes, showBackground: i % 2 === 0 }));
}

const levels = (before: number, now: number): AttrChange[] => [
  { name: i18n("鼓舞等级："), leftAttr: before, rightAttr: now }, ...changes(before, now),
];

/** Inspires the team, by one level or by several. */
@RefClass
export class InspireView extends bind(BasePanel, { gp_rewards: ListView, btn_up: ColorCostBtnComponent }) {
  override skinName = "Tournament/prefabs/views/InspireView";
  private oldLevel = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_up, this.buy);
    this.listen(TournamentModule.Ins, TournamentModuleEventType.updateInspireView, this.respView);
  }

  override updateView(): void {
    const { gp_rewards, btn_up } = this.ui;
    this.oldLevel = levelNow();
    const { count, price } = this.offer;
    if (!count) return this.close();
    btn_up.cost = [price];
    btn_up.string = i18n`升级x${count}`;
    gp_rewards.dataProvider = levels(this.oldLevel, this.oldLevel + count);
  }

  private get offer(): { count: number; price: Triple } {
    const next = (count: number) => HangUpCompetitionInspireLO.rows.filter(({ level }) => level > this.oldLevel).slice(0, count);
    const [type, code] = HangUpCompetitionInspireLO.get(1)!.costs[0]!;
    const sum = (rows: readonly HangUpCompetitionInspireLO[]): number => rows.reduce((all, { costs }) => all + costs[0]![2], 0);
    const priceOf = (rows: readonly HangUpCompetitionInspireLO[]): Triple => [type, code, sum(rows)];
    const many = next(MANY);
    const rows = many.length === MANY && EntityDataLoader.Ins.checkEnough([priceOf(many)]) ? many : next(1);
    return { count: rows.length, price: priceOf(rows) };
  }

  private buy(): SentRequest | undefined {
    const { count, price } = this.offer;
    return EntityDataLoader.Ins.checkEnough([price], true) ? TournamentModule.Ins.InspireRequest(count) : undefined;
  }

  private respView(): void {
    const isLast = this.oldLevel + 1 >= HangUpCompetitionInspireLO.store.length;
    if (isLast) PopMgr.Ins.addMidMsg(i18n("已到达最高等级"));
    else openScreen(InsprieSuccessView, this.oldLevel);
    this.updateView();
  }
}

@RefClass
export class InsprieSuccessView extends GrowthSuccessView<number> {
  static override readonly demo = 0;

  protected getContent(before: number): GrowthContent {
    return { title: i18n("鼓舞成功"), model: SummonerUtils.getSummonerSkinPath(), rows: levels(before, levelNow()) };
  }
}

/** Shows what the highest level gives. */
@RefClass
export class InspireMaxView extends bind(BasePanel, { gp_rewards: ListView }) {
  override skinName = "Tournament/prefabs/views/InspireMaxView";

  override updateView(): void {
    this.ui.gp_rewards.dataProvider = levels(levelNow(), levelNow()).map((row, i) => ({
      ...row, needHide: true, ...(i && { leftAttr: `+${row.leftAttr}` as never }),
    }));
  }
}
