import { GashaponEntryLO, GashaponItemsLO } from "@/config/gashapon";
import { ListView } from "@/component/ui/list/ListView";
import { type BaseItemType, PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity, GashaponType_Common_Enum as Type } from "@/proxy/proto/CommonProto";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import { HeroDataLoader } from "../hero/HeroEntity";
import { kindOf } from "./GashaConfig";

/** The heroes of one rank. */
interface Rank {
  title: string;
  heroes: Recruit[];
}

/** A newly recruited hero, shown with the profession. */
class Recruit extends HeroDataLoader {
  override showLevel = 1;

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { smallIcon: leftType } = PROFESSION_CONFIG[(this.config?.profession ?? 0) as Profession];
    return Object.assign(super.getItemRenderData(itemType), { leftType, num: undefined });
  }
}

const RANKS = [
  { color: 6, title: "传 说 英 雄" },
  { color: 5, title: "精 英 英 雄" },
  { color: 4, title: "稀 有 英 雄" },
  { color: 3, title: "普 通 英 雄" },
];

/** Returns the colour of a hero's rank. Better heroes are in the first rank, too, and all others in the last one. */
const rankOf = ({ color }: Recruit): number => Mathf.clamp(color, RANKS.at(-1)!.color, RANKS[0]!.color);

@RefClass
export class GashaponRankItem extends bind(BaseComponent<Rank>, { lb_title: GameLabel, list: ListView }) {
  override setData(rank: Rank): void {
    super.setData(rank);
    this.ui.lb_title.string = i18n(rank.title);
    this.ui.list.dataProvider = rank.heroes;
  }
}

/** Lists the heroes that can be recruited. */
@RefClass
export class GashaponDetailPanel extends bind(BasePanel, { list: ListView }) {
  static override readonly demo = { type: Type.High };
  override skinName = "gacha/prefabs/gashaponDetailPanel";

  override updateView({ type }: { type: Type }): void {
    const pool = GashaponEntryLO.get(kindOf(type)?.Once ?? 0)?.oridinaryPoolCode;
    const heroRows = GashaponItemsLO.rows.filter((row) => row.pool === pool && row.type === Entity.EEntityTypeHero);
    const recruits = heroRows.map((row) => new Recruit(row));
    const ranks = RANKS.map(({ color, title }): Rank => ({ title, heroes: recruits.filter((recruit) => rankOf(recruit) === color) }));
    this.ui.list.dataProvider = ranks.filter(({ heroes }) => heroes.length);
    this.ui.list.scrollView?.scrollToTop();
  }
}
