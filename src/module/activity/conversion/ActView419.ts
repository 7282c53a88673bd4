import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { HeroLO } from "@/config/hero";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { conversion } from "@/rules/activity/conversion";
import { openScreen } from "../../common/openScreen";
import { EHeroEventType } from "../../hero/EHeroEventType";
import { HeroModule } from "../../hero/HeroModule";
import type { Growth } from "../../hero/views/successViews";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView412SuccessView } from "./ActView412SuccessView";
import { ActView419HeroList } from "./ActView419HeroList";
import { Conversion } from "./Conversion";
import { ActView419Transfrom, canAfford } from "./ConversionPreview";
import { ConvertedDog } from "./ConvertedDog";

enum Id { Preview = 1, Convert }
/** Pixels by which the plus signs float up and down. */
const FLOAT = 10;

/** Swaps the species of two heroes, and with it their growth. */
@RefClass
export class ActView419 extends bind(ActivityBaseView<typeof conversion>, {
  leftDog: ConvertedDog, rightDog: ConvertedDog, leftAdd: GameButton, rightAdd: GameButton, leftBtn: GameButton, rightBtn: GameButton,
  leftChange: Node, rightChange: Node, arrows: Node, burst: GameSpine, lb_desc: GameLabel, btn_main: ColorCostBtnComponent,
}) {
  private conversion!: Conversion;
  /** The heroes on the left and on the right. */
  private sides: (Hero | undefined)[] = [];
  /** Whether a conversion was in effect at the last drawing. */
  private wasConverted = false;

  override init(root: Node): void {
    super.init(root);
    const { leftDog, rightDog, burst } = this.ui;
    this.conversion = new Conversion(this, burst, [leftDog.node, rightDog.node]);
  }

  override initRunData(data?: { activityCode?: number }): void {
    super.initRunData(data);
    this.sides = [];
    this.wasConverted = false;
  }

  override addEvents(): void {
    super.addEvents();
    const { leftAdd, rightAdd, leftBtn, rightBtn, btn_main } = this.ui;
    for (const button of [leftAdd, leftBtn]) this.onPress(button, () => this.pick(1));
    for (const button of [rightAdd, rightBtn]) this.onPress(button, () => this.pick(2));
    for (const { node } of [leftAdd, rightAdd]) {
      const floating = tween(node.find("plus")!).to(1, { y: 0 }).to(1, { y: -FLOAT }).repeat().start();
      this.undo(() => floating.stop());
    }
    this.onPress(btn_main, this.onMain);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.UPDATA_ACT419_CONFIRM_HERO, (_event, [{ index, hero }]) => {
      this.sides[index - 1] = hero;
      this.draw();
    });
    // Sent when the player agrees to the preview.
    this.listen(ActivityModule.Ins, ActivityModuleEventType.UPDATA_ACT412_Trans_Success, (_event, [pair]) => this.convert(pair));
    this.listen(HeroModule.Ins, EHeroEventType.HeroTransform, () => this.conversion.done() && this.draw());
  }

  private get isConverted(): boolean {
    return !!this.data.lHeroUuid;
  }

  private get uuids(): { luuid: string | undefined; ruuid: string | undefined } {
    const [left, right] = this.sides;
    return { luuid: left?.uuid, ruuid: right?.uuid };
  }

  override draw(): void {
    const { conversion: { isBusy }, isConverted, data, config: { t_const } } = this;
    if (isBusy) {
      this.ui.btn_main.node.active = false;
      return;
    }
    // After turning back, no heroes are chosen.
    if (this.wasConverted && !isConverted) this.sides = [];
    this.wasConverted = isConverted;
    const uuids = isConverted ? [data.lHeroUuid, data.rHeroUuid] : this.sides.map((hero) => hero?.uuid);
    this.sides = uuids.map((uuid) => HeroModule.Ins.getHero(uuid));
    const { leftDog, rightDog, leftAdd, rightAdd, leftBtn, rightBtn, leftChange, rightChange, arrows, lb_desc, btn_main } = this.ui;
    const [left, right] = this.sides;
    const parts = [
      { hero: left, other: right, dog: leftDog, add: leftAdd, button: leftBtn, change: leftChange },
      { hero: right, other: left, dog: rightDog, add: rightAdd, button: rightBtn, change: rightChange },
    ];
    for (const { hero, other, dog, add, button, change } of parts) {
      dog.node.active = !!hero;
      // With both chosen, each shows the growth that it will get from the other.
      if (hero) dog.data = { hero, grown: other ?? hero };
      add.node.active = !hero;
      button.node.active = change.active = !!hero && !isConverted;
    }
    arrows.opacity = left && right ? 255 : 90;
    btn_main.node.active = true;
    btn_main.cost = (isConverted ? t_const.spend : t_const.cost).slice(0, 1);
    btn_main.color = isConverted ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    btn_main.string = isConverted ? i18n("回 溯") : i18n("转 换");
    lb_desc.string = isConverted
      ? i18n("回溯：进行英雄转换后，目标英雄将会继承原英雄所有培养能力")
      : i18n("转换：进行英雄转换后，目标英雄将会继承原英雄所有培养能力");
  }

  private pick(index: number): void {
    if (this.conversion.isBusy) return;
    const uuidList = this.sides.flatMap((hero) => hero?.uuid ?? []);
    openScreen(ActView419HeroList, { index, uuidList });
  }

  private onMain(): void {
    const [left, right] = this.sides;
    const { cost, spend } = this.config.t_const;
    if (!left || !right) return PopMgr.Ins.show(i18n("请先选择转换英雄"));
    if (!this.isConverted) {
      const c2s = { code: this.code, jsonArgs: JSON.stringify({ id: Id.Preview, ...this.uuids }) };
      return openScreen(ActView419Transfrom, { oldInfo: right, cost, c2s });
    }
    if (!canAfford(spend)) return PopMgr.Ins.show(i18n("道具不足"));
    const warning = i18n("回溯成功后，不会返回转换时消耗的道具，确定进行回溯吗？");
    this.askFirst(warning, () => this.isConverted && this.turnBack(right), UILayerType.Tooltip);
  }

  private convert(pair: Growth): void {
    this.begin(() => openScreen(ActView412SuccessView, pair));
  }

  /** Turns both heroes back, and celebrates one of them. */
  private turnBack(oldHero: Hero): void {
    this.begin(() => {
      const newHero = HeroModule.Ins.getHeroBySubType(HeroLO.get(oldHero.code!)!.subType) ?? oldHero;
      openScreen(ActView412SuccessView, { oldHero, newHero });
      HeroProxy.Ins.GetHeroCommonInfoRequest();
    });
  }

  /** The same request converts and turns back, so it isn't sent if the state has changed meanwhile, as after a lost reply. */
  private begin(celebrate: () => void): void {
    if (this.conversion.isBusy) return;
    const { isConverted } = this;
    this.undo(this.conversion.begin({ id: Id.Convert, ...this.uuids }, celebrate, () => this.isConverted === isConverted));
    this.draw();
  }
}

activity(conversion)([Act.ConvertHero], { view: ActView419 });
