import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Widget } from "@/engine/components/Widget";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EHeroEventType } from "../hero/EHeroEventType";
import { FormationHost } from "../hero/FormationHost";
import { IFormationSelecter, type PosMap, sortHeroes } from "../hero/formationSelecter/IFormationSelecter";
import { MainFormationSelecter } from "../hero/formationSelecter/MainFormationSelecter";
import { HeroModule } from "../hero/HeroModule";
import { CommonModule, CommonModuleEventType } from "./CommonModule";

interface FormationOptions {
  heroList?: Iterable<Hero>;
  sortHeroList?: boolean;
  getUuid2PosMap?(): PosMap;
  /** Gets hero uuids by position. The screen closes if it returns true. */
  confirmCb?(formation: Dictionary<number, string>): boolean | void;
  justPreview?: boolean;
  /** The profession whose tab is chosen at first. */
  profession?: number;
  formationTipsTxt?: string;
  /** Name that `RefreshCommonSimpleFormationView` carries to reload this team. */
  openSource?: string;
}

/** Distance of the hero list from the bottom, in pixels. */
const BELOW_LIST = { nothing: 16, button: 124 };

/** A team that only the opener of the screen knows, until the player confirms it. */
class OpenerSelecter extends IFormationSelecter {
  private readonly heroes: Hero[];

  constructor(private readonly options: FormationOptions) {
    super();
    const { heroList = [], sortHeroList } = options;
    this.heroes = sortHeroList ? sortHeroes(heroList) : [...heroList];
  }

  override get heroList(): Hero[] {
    return this.heroes;
  }

  override getUuid2PosMap(): PosMap {
    return this.options.getUuid2PosMap?.() ?? {};
  }

  override recordOf(uuid: string | undefined): Hero | undefined {
    return this.heroes.find((hero) => hero.uuid === uuid);
  }

  override getFightCap(): string {
    return "";
  }

  override tryPutDownHero(uuid: string): void {
    HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutDown, uuid, undefined, this);
  }

  override onHeroPutOn(): void {}
  override onHeroPutDown(): void {}
  override onHeroSwap(): void {}
}

/** Lets the player line up a team for the screen's opener, or only shows one. */
@RefClass
export class CommonSimpleFormationView extends bind(FormationHost, {
  confirmBtn: CommonButtonComponent,
  formatTipsTxt: GameLabel,
  area: Widget,
}) {
  static override demo(): FormationOptions {
    return { heroList: HeroModule.Ins.heroList, sortHeroList: true, getUuid2PosMap: () => HeroModule.Ins.getUuid2BattlePosMap() };
  }

  override skinName = "resources/prefabs/view/formation/commonSimpleFormationView";
  override isOpaque = true;
  protected options: FormationOptions = {};

  override addEvents(): void {
    super.addEvents();
    this.listen(CommonModule.Ins, CommonModuleEventType.RefreshCommonSimpleFormationView, this.onRefresh);
    this.onPress(this.ui.confirmBtn, () => {
      const { formation } = this.ui.formation.getCurFormationState();
      if (this.options.confirmCb?.(formation)) this.close();
    });
  }

  override updateView(options: FormationOptions = {}): void {
    this.options = options;
    const { confirmBtn, formatTipsTxt, formation, area } = this.ui;
    const { justPreview, profession, formationTipsTxt } = options;
    confirmBtn.node.active = !justPreview;
    area.bottom = justPreview ? BELOW_LIST.nothing : BELOW_LIST.button;
    formation.blockTouch = !!justPreview;
    formatTipsTxt.string = i18n(formationTipsTxt ?? "请选择出战的英雄");
    this.showTeam(this.makeSelecter(), profession);
  }

  protected makeSelecter(): IFormationSelecter {
    return new OpenerSelecter(this.options);
  }

  /** Keeps the player's unconfirmed line-up. */
  protected override onTeamUpdate(): void {
    this.updateHeroList();
  }

  protected override get isFixed(): boolean {
    return !!this.options.justPreview;
  }

  private onRefresh(_event: number, [source]: EventArgs): void {
    if (source && source === this.options.openSource) this.showPositions();
  }
}

/** The main team. Each change is sent to the server at once. */
@RefClass
export class CommonMainTeamFormationView extends CommonSimpleFormationView {
  override updateView({ confirmCb }: Pick<FormationOptions, "confirmCb"> = {}): void {
    this.ui.formation.useLocalData = false;
    super.updateView({ confirmCb });
  }

  protected override makeSelecter(): IFormationSelecter {
    return new MainFormationSelecter();
  }

  protected override onTeamUpdate(): void {
    this.showPositions();
  }
}
