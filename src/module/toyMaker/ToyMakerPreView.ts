import { ListView } from "@/component/ui/list/ListView";
import { HeroArtifactExplainLO } from "@/config/heroArtifact";
import { ItemLO } from "@/config/item";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";

/** Code of the last group of toys. Rows with higher codes list items. */
const LAST_TOY_GROUP = 4;

const NORMAL = "普通抓取获得概率";
const ADVANCED = "高级抓取获得概率";
/** Best quality first. */
const TITLES = [
  { name: "红色玩具", color: "#FF6E6E", odds: [{ label: ADVANCED, chance: "1.468%" }] },
  { name: "橙色玩具", color: "#FFA55D", odds: [{ label: ADVANCED, chance: "13.536%" }, { label: NORMAL, chance: "0.06%" }] },
  { name: "紫色玩具", color: "#F686ED", odds: [{ label: NORMAL, chance: "2.95%" }] },
  { name: "蓝色玩具", color: "#79CEFF", odds: [{ label: NORMAL, chance: "11.99%" }] },
];

interface Group {
  index: number;
  list: IEntityData[];
}

/** An item, and how many of it a normal and an advanced grab can bring. */
interface Line {
  name: string;
  num: number;
  numHight: number;
}

/** The toys of one quality, with their odds. */
@RefClass
export class ToyMakerPreGroupComp extends bind(BaseComponent<Group>, { lb_title: GameRichText, list: ListView }) {
  override setData(group: Group): void {
    super.setData(group);
    const { name, color, odds } = TITLES[group.index - 1]!;
    const chances = odds.map(({ label, chance }) => `<color=#ffdf5d>${i18n(label)}</color><color=#00ff0c>${chance}</color>`);
    const title = `<b><color=${color}>${i18n(name)}</color></b><size=20>${chances.join("<color=#ffdf5d>,</color>")}</size>`;
    this.ui.lb_title.string = `<outline color=#000000 width=2>${title}</outline>`;
    this.ui.list.dataProvider = group.list;
  }
}

@RefClass
export class ToyMakerPreItemComp extends bind(BaseComponent<Line>, { lb_name: GameLabel, lb_num: GameLabel }) {
  override setData(line: Line): void {
    super.setData(line);
    this.ui.lb_name.string = line.name;
    this.ui.lb_num.string = i18n`普通x${line.num}  高级x${line.numHight}`;
  }
}

/** The contents of the claw machines. */
@RefClass
export class ToyMakerPreView extends bind(BasePanel, { list: ListView, list_item: ListView }) {
  override skinName = "toyMaker/prefabs/view/toyMakerPreView";
  override useDefaultAnimation = false;

  override initRunData(): void {
    const rows = HeroArtifactExplainLO.rows;
    const toyRows = rows.filter(({ code }) => code <= LAST_TOY_GROUP);
    const itemRows = rows.filter(({ code }) => code > LAST_TOY_GROUP);
    this.ui.list.dataProvider = toyRows.map(({ code: index, icon }): Group => {
      const codes = (Json.parse(icon) ?? []) as number[];
      return { index, list: codes.map((code) => ({ type: Entity.EEntityTypeHeroArtifact, code, num: 0 })) };
    });
    const items = itemRows.flatMap(({ icon }) => (Json.parse(icon) ?? []) as [code: number, num: number, numHight: number][]);
    this.ui.list_item.dataProvider = items.map(([code, num, numHight]): Line => ({ name: ItemLO.get(code)?.name ?? "", num, numHight }));
  }
}
