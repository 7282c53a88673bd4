import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { HeroLO } from "@/config/hero";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { type encounter, Operation, State, usedSpecies } from "@/rules/activity/encounter";
import { openScreen } from "../../common/openScreen";
import { EHeroEventType } from "../../hero/EHeroEventType";
import { HeroModule } from "../../hero/HeroModule";
import { HeroUtils } from "../../hero/HeroUtils";
import type { Growth } from "../../hero/views/successViews";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActView412SuccessView } from "./ActView412SuccessView";
import { ActView419HeroListItem, type Choice, convertible } from "./ActView419HeroList";
import { Conversion } from "./Conversion";
import { ActView412TransformPreview, canAfford } from "./ConversionPreview";
import { ConvertedDog } from "./ConvertedDog";

/** Pixels by which the plus sign floats up and down. */
const FLOAT = 10;

interface EncounterData {
  activityCode: number;
  h_id: number;
}

const heroes = (): HeroModule => HeroModule.Ins;
const speciesOf = ({ code = 0 }: Hero): number => HeroLO.get(code)?.subType ?? 0;
const nameOf = (code = 0): string => heroes().getHeroNameFromCode(code) ?? "";
/** Returns a hero that shows a species without belonging to the player. */
const exampleOf = (subType: number): Hero => ({ code: heroes().getSomeHeroBySubType(subType)?.code ?? 0 });

@RefClass
export class ActView412TransformItem extends ActView419HeroListItem {}

/** Two heroes, each shown with the growth that it gets from the other. */
abstract class Pair extends bind(ActivityBasePanel<typeof encounter>, { left: ConvertedDog, right: ConvertedDog, burst: GameSpine }) {
  /** Id of the hero whose favour the player has won. */
  protected hid = 0;
  protected conversion!: Conversion;

  override init(root: Node): void {
    super.init(root);
    const { left, right, burst } = this.ui;
    this.conversion = new Conversion(this, burst, [left.node, right.node]);
  }

  override updateView(data: EncounterData): void {
    this.hid = data.h_id;
    super.updateView(data);
  }
}

/** Lets the player choose which own hero to turn into the one whose favour is full. */
@RefClass
export class ActView412Transform extends bind(Pair, {
  btn_add: GameButton, plus: Node, list: ScrollerListComponent, btn_preview: ColorCostBtnComponent,
}) {
  static readonly demo: EncounterData = { activityCode: Act.HeroEncounter, h_id: 1 };

  override skinName = "activity/prefabs/views/412/ActView412Transform";
  private uuid = "";

  override updateView(data: EncounterData): void {
    this.uuid = "";
    super.updateView(data);
  }

  override addEvents(): void {
    super.addEvents();
    const { btn_add, plus, btn_preview } = this.ui;
    this.onPress(btn_add, () => PopMgr.Ins.show(i18n("选择下方英雄进行转换")));
    this.onPress(btn_preview, this.preview);
    // Sent when the player agrees to the preview.
    this.listen(ActivityModule.Ins, ActivityModuleEventType.UPDATA_ACT412_Trans_Success, (_event, [pair]) => this.convert(pair));
    this.listen(HeroModule.Ins, EHeroEventType.HeroTransform, () => {
      this.conversion.done();
      this.close();
    });
    tween(plus).to(1, { y: FLOAT }).to(1, { y: 0 }).repeat().start();
    this.undo(() => stopTweens(plus));
  }

  private get species(): number {
    return this.config.t_hero.find(({ h_id }) => h_id === this.hid)!.subType;
  }

  override draw(): void {
    const { left, right, btn_add, btn_preview, list } = this.ui;
    btn_preview.node.active = !this.conversion.isBusy;
    if (this.conversion.isBusy) return;
    const { species } = this;
    const chosen = heroes().getHero(this.uuid);
    /** The player's hero of the species that the chosen one will take. */
    const sameSpecies = heroes().getHeroBySubType(species);
    const met = exampleOf(species);
    const suffix = HeroUtils.getHeroNameSuffix(chosen);
    left.node.active = !!chosen;
    btn_add.node.active = !chosen;
    if (chosen) left.data = { hero: chosen, name: nameOf(chosen.code) + suffix, grown: sameSpecies };
    right.data = { hero: met, name: nameOf(met.code) + suffix, grown: chosen ?? sameSpecies };
    btn_preview.color = chosen ? BTN_COLOR.PURPLE : BTN_COLOR.GRAY;
    btn_preview.cost = this.config.t_const.cost.slice(0, 1);
    btn_preview.string = i18n("转 换");
    const used = usedSpecies(this);
    const candidates = convertible().filter((hero) => !used.includes(speciesOf(hero))).sort((a, b) => b.code! - a.code!);
    list.replaceAll(candidates.map((hero): Choice => ({
      hero,
      isChosen: hero.uuid === this.uuid,
      choose: () => {
        this.uuid = hero.uuid!;
        this.draw();
      },
    })));
  }

  private args(state: State): object {
    return { key: Operation.Convert, state, uuid: this.uuid, hid: this.hid };
  }

  private preview(): void {
    const { uuid, hid, code } = this;
    const oldInfo = heroes().getHero(uuid);
    if (!oldInfo) return PopMgr.Ins.show(i18n("请先选择转换英雄"));
    const c2s = { code, jsonArgs: JSON.stringify(this.args(State.Preview)) };
    openScreen(ActView412TransformPreview, {
      oldInfo, hid, uuid, cost: this.config.t_const.cost, c2s,
    });
  }

  private convert(pair: Growth): void {
    if (this.conversion.isBusy) return;
    this.undo(this.conversion.begin(this.args(State.Convert), () => openScreen(ActView412SuccessView, pair)));
    this.draw();
  }
}

/** Turns a hero back into its previous species. */
@RefClass
export class ActView412LookBack extends bind(Pair, { btn_back: ColorCostBtnComponent }) {
  static readonly demo: EncounterData = { activityCode: Act.HeroEncounter, h_id: 1 };

  override skinName = "activity/prefabs/views/412/ActView412LookBack";
  /** The hero as it was when the panel opened, and the species that it had before. */
  private hero: Hero = {};
  private previousSpecies = 0;

  override updateView(data: EncounterData): void {
    this.hero = {};
    super.updateView(data);
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_back, this.turnBack);
    this.listen(HeroModule.Ins, EHeroEventType.HeroTransform, () => this.conversion.done());
    this.listen(HeroModule.Ins, EHeroEventType.HeroPreview, (_event, [convertedHeroes]) => {
      const [newHero, oldHero] = convertedHeroes ?? [];
      if (newHero && oldHero) this.conversion.done(() => this.celebrate({ oldHero, newHero }));
    });
  }

  override draw(): void {
    const { left, right, btn_back } = this.ui;
    btn_back.node.active = !this.conversion.isBusy;
    if (this.conversion.isBusy) return;
    if (!this.hero.uuid) {
      const { subType } = this.config.t_hero.find(({ h_id }) => h_id === this.hid)!;
      this.hero = heroes().getHeroBySubType(subType) ?? exampleOf(subType);
      this.previousSpecies = this.data.heroMap.find(({ h_id }) => h_id === this.hid)?.heroSubType ?? subType;
    }
    const { hero } = this;
    const other = heroes().getHeroBySubType(this.previousSpecies);
    const shown = other ?? exampleOf(this.previousSpecies);
    left.data = { hero, name: nameOf(hero.code) + (other ? HeroUtils.getHeroNameSuffix(hero) : ""), grown: other };
    right.data = { hero: shown, name: nameOf(shown.code) + HeroUtils.getHeroNameSuffix(other ?? hero), grown: hero };
    btn_back.color = BTN_COLOR.GREEN;
    btn_back.cost = this.config.t_const.cost.slice(0, 1);
  }

  private turnBack(): void {
    if (this.conversion.isBusy) return;
    if (!canAfford(this.config.t_const.cost)) return PopMgr.Ins.show(i18n("货币不足"));
    const args = { key: Operation.Convert, state: State.LookBack, uuid: this.hero.uuid, hid: this.hid };
    const newHero = (): Hero => heroes().getHeroBySubType(this.previousSpecies) ?? this.hero;
    this.undo(this.conversion.begin(args, () => this.celebrate({ oldHero: this.hero, newHero: newHero() })));
    this.draw();
  }

  private celebrate(pair: Growth): void {
    openScreen(ActView412SuccessView, pair);
    HeroProxy.Ins.GetHeroCommonInfoRequest();
    this.close();
  }
}
