import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { SkillBaseLO } from "@/config/battle";
import { RuneLO, RuneSuitLO } from "@/config/equip";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { countOfSuit } from "@/rules/runes";
import { attrRows } from "../common/attributes";
import { SkillItemComponent } from "../heroSkill/SkillItemComponent";
import { HeroRuneDataLoader } from "./RuneEntity";
import { RuneModule } from "./RuneModule";
import { RuneLevelFilter } from "./RuneLevelFilter";
import { runeColourTabs } from "./runeColourTabs";

enum Kind {
  Suit = 0,
  Rune = 1,
}

interface Entry {
  itemType: Kind;
  skillData?: RuneSuitLO;
  /** How many of the suit's runes the hero wears. */
  worn?: number;
  runeData?: RuneLO;
}

const COLORS = { open: 0xc9cdf2, complete: 0x9df27a };

/** A suit with its skill, or a rune with its attributes. */
@RefClass
export class RuneHandBookItemComp extends bind(BaseComponent<Entry>, {
  lb_name: GameLabel,
  suitPartNode: Node,
  skill: SkillItemComponent,
  lb_desc: GameLabel,
  lb_need: GameLabel,
  lb_worn: GameLabel,
  runePartNode: Node,
  item: BaseItem,
  attrList: ListView,
}) {
  override setData(entry: Entry): void {
    super.setData(entry);
    const { skillData, runeData, worn = 0 } = entry;
    this.ui.suitPartNode.active = !!skillData;
    this.ui.runePartNode.active = !!runeData;
    if (skillData) this.showSuit(skillData, worn);
    if (runeData) this.showRune(runeData);
  }

  private showSuit(suit: RuneSuitLO, worn: number): void {
    const { lb_name, skill, lb_desc, lb_need, lb_worn } = this.ui;
    const row = SkillBaseLO.get(suit.skill?.[0] ?? 0);
    const [need = 0, codes = []] = suit.suit ?? [];
    lb_name.string = row?.name ?? "";
    lb_name.node.color = 0xffffff;
    skill.data = { code: row?.id, showSkillType: false };
    lb_desc.string = row?.desc ?? "";
    lb_need.string = i18n`佩戴${need}枚${suit.level}级以上的${RuneLO.get(codes[0] ?? 0)?.name ?? ""}`;
    lb_worn.string = `${Math.min(worn, need)}/${need}`;
    lb_worn.node.color = worn < need ? COLORS.open : COLORS.complete;
  }

  private showRune({ code, name, color, attr }: RuneLO): void {
    const { lb_name, item, attrList } = this.ui;
    lb_name.string = name;
    lb_name.node.color = parseColor(GeneralConfig.getColorByColor(color));
    item.isShowNumLabel = false;
    item.loader = HeroRuneDataLoader.of({ code });
    attrList.dataProvider = attrRows(attr);
  }
}

const FIRST_SHOWN_LEVEL = 5;

/** All suits and all runes, by level. */
@RefClass
export class RuneHandBookView extends bind(BasePanel, {
  pageTabs: TabBarComponent,
  levels: RuneLevelFilter,
  colorTabs: TabBarComponent,
  list: ScrollerListComponent,
}) {
  static override readonly demo = () => ({ runes: [...RuneModule.Ins.runeList] });

  override skinName = "rune/prefabs/runeHandBookView";
  private _curIndex_entrance = Kind.Suit;
  private _curLevelIndex = FIRST_SHOWN_LEVEL - 1;
  private _curColorIndex = 0;
  private worn: readonly Rune[] = [];

  /** `runes` are worn by a hero, and counted for each suit. */
  override updateView({ runes = [] }: { runes?: readonly Rune[] } = {}): void {
    this.worn = runes;
    const { pageTabs } = this.ui;
    pageTabs.data = [{ index: Kind.Suit, text: i18n("套装") }, { index: Kind.Rune, text: i18n("符文") }];
    pageTabs.onItemSelectCallback = (index) => this.showPage(index);
    pageTabs.setIndex(Kind.Suit);
  }

  private showPage(page: Kind): void {
    this._curIndex_entrance = page;
    this._curLevelIndex = FIRST_SHOWN_LEVEL - 1;
    this._curColorIndex = 0;
    this.initTabBarNode2_Level();
    this.initTabBarColor();
    this.updateRuneList();
  }

  private initTabBarNode2_Level(): void {
    const suitLevels = new Set(RuneSuitLO.rows.map(({ level }) => level));
    const levels = this._curIndex_entrance === Kind.Suit ? [...suitLevels].sort((a, b) => a - b) : RuneModule.Ins.runeColorArray;
    this.ui.levels.data = {
      texts: levels.map(String),
      index: this._curLevelIndex,
      choose: (index) => {
        this._curLevelIndex = index;
        this.updateRuneList();
      },
    };
  }

  /** The first tab is for all colours. */
  private initTabBarColor(): void {
    const { colorTabs } = this.ui;
    colorTabs.node.active = this._curIndex_entrance === Kind.Rune;
    colorTabs.data = runeColourTabs();
    colorTabs.setIndex(0, false);
    colorTabs.onItemSelectCallback = (index) => {
      if (index === this._curColorIndex) return;
      this._curColorIndex = index;
      this.updateRuneList();
    };
  }

  private filterLevelFunc({ level }: { level: number }): boolean {
    return level === this._curLevelIndex + 1;
  }

  private updateRuneList(): void {
    this.ui.list.scrollerView.scrollToTop();
    this.ui.list.replaceAll(this._curIndex_entrance === Kind.Suit ? this.suitEntries : this.runeEntries);
  }

  private get suitEntries(): Entry[] {
    const suits = RuneSuitLO.rows.filter((suit) => this.filterLevelFunc(suit));
    return suits.map((skillData) => ({ itemType: Kind.Suit, skillData, worn: countOfSuit(skillData, this.worn) }));
  }

  private get runeEntries(): Entry[] {
    const colour = this._curColorIndex;
    const runes = RuneLO.rows.filter((rune) => this.filterLevelFunc(rune) && (!colour || rune.type === colour));
    return runes.map((runeData) => ({ itemType: Kind.Rune, runeData }));
  }
}
