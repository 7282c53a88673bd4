import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { VehiclesLO } from "@/config/summoner";
import { BTN_COLOR, COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { HorseModule } from "./HorseModule";
import { horseSkills } from "./horseSkills";

interface SelectCell {
  horse: VehiclesLO;
  click(): void;
}

const heroOf = (heroUuid = ""): HeroDataLoader | undefined => {
  const hero = HeroModule.Ins.getHero(heroUuid);
  return hero && HeroDataLoader.of(hero);
};

const redName = (heroUuid: string): string => `<color=#fe5757>${heroOf(heroUuid)?.name ?? ""}</color>`;

const CARDS = { ridden: "mrth_img_lbx", free: "lhhd_img_hdlb1", missing: "lhhd_img_hdlb2" };

@RefClass
export class HorseSelectItemComp extends bind(BaseComponent<SelectCell>, {
  bg: GameSprite,
  itemHorse: BaseItem,
  horseName: GameLabel,
  heroName: GameLabel,
  skillList: ListView,
  btnUse: ColorCostBtnComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btnUse, () => this.data.click());
  }

  override setData(cell: SelectCell): void {
    super.setData(cell);
    const { code, name, reward } = cell.horse;
    const { bg, itemHorse, horseName, heroName, skillList, btnUse } = this.ui;
    const owned = HorseModule.Ins.getHorseByCode(code);
    const rider = heroOf(owned?.heroUuid);
    const isRidden = !!owned?.heroUuid;
    const ownedCard = isRidden ? CARDS.ridden : CARDS.free;
    bg.source = `activity/new_ui/entrance/${owned ? ownedCard : CARDS.missing}`;
    itemHorse.isShowLevelLabel = false;
    itemHorse.data = { type: Entity.EEntityTypeVehicle, code };
    horseName.string = name;
    heroName.string = rider ? i18n`(${rider.name}同步中)` : "";
    heroName.node.color = parseColor(COLOR_2_FONT_COLOR[rider?.color ?? 0]!);
    skillList.dataProvider = horseSkills(code, owned?.starLv ?? 0, HorseModule.Ins.getReallyLevel)
      .map((skill) => ({ ...skill, unlock: true }));
    if (owned) {
      btnUse.cost = null;
      btnUse.string = isRidden ? i18n("解除") : i18n("同步");
      btnUse.color = isRidden ? BTN_COLOR.RED : BTN_COLOR.BLUE;
      return;
    }
    const canAssemble = HorseModule.Ins.checkHorseCanAct(code);
    btnUse.cost = reward;
    btnUse.string = canAssemble ? i18n("可激活") : i18n("激活");
    btnUse.color = canAssemble ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }
}

/** Chooses a hero's vehicle. */
@RefClass
export class HorseSelectView extends bind(BasePanel, { list: ListView }) {
  static override readonly demo = () => HeroModule.Ins.uuidListOnPos[0];
  override skinName = "horse/prefabs/horseSelectView";
  private heroUuid = "";

  override updateView(heroUuid = ""): void {
    this.heroUuid = heroUuid;
    const isOwned = ({ code }: VehiclesLO): boolean => !!HorseModule.Ins.getHorseByCode(code);
    const horses = VehiclesLO.rows.sort((a, b) => Number(isOwned(b)) - Number(isOwned(a)));
    this.ui.list.dataProvider = horses.map((horse): SelectCell => ({ horse, click: () => this.choose(horse) }));
  }

  private choose(row: VehiclesLO): void {
    const { heroUuid } = this;
    const { code, name } = row;
    const horse = HorseModule.Ins.getHorseByCode(code);
    if (!horse) return this.assemble(row);
    if (horse.heroUuid === heroUuid) return this.ride(0);
    if (horse.heroUuid) {
      const currentRider = redName(horse.heroUuid);
      const newRider = redName(heroUuid);
      askFirst(i18n`${name}已经被${currentRider}同步，是否解除同步转换到${newRider}身上`, () => this.ride(code));
      return;
    }
    if (!HorseModule.Ins.getHeroPosHorse(heroUuid)) return this.ride(code);
    askFirst(i18n("是否解除当前已同步载具，并且同步该载具"), () => this.ride(code));
  }

  private assemble({ code, reward: [parts] }: VehiclesLO): void {
    if (!parts) return;
    if (!HorseModule.Ins.checkHorseCanAct(code)) return PopMgr.Ins.show(i18n("道具不足"));
    const [, partCode] = parts;
    BagProxy.Ins.CompoundRequest({ code: partCode, num: 1 });
    this.close();
  }

  private ride(code: number): void {
    VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid: this.heroUuid, code });
    this.close();
  }
}
