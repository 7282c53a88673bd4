import { BaseItem } from "@/component/ui/item/BaseItem";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { encounter, favourLevel, type MetHero, Operation } from "@/rules/activity/encounter";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { BagModule } from "../../bag/BagModule";
import { openScreen } from "../../common/openScreen";
import { HeroModule } from "../../hero/HeroModule";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView412Reward } from "./ActView412Reward";
import { ActView412LookBack, ActView412Transform } from "./ActView412Transform";

/** Pixels of a swipe that turns to the next hero. */
const SWIPE = 20;

interface Face {
  index: number;
  code: number;
  isChosen: boolean;
  /** Favour is full, but no hero has taken this form yet. */
  isReady: boolean;
  choose(): void;
}

@RefClass
export class ActView412Item extends bind(BaseComponent<Face>, { head: GameSprite, chosen: Node, red: Node }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
    this.listen(ActivityModule.Ins, ActivityModuleEventType.UPDATA_ACT412_HERO_ITEM, (_event, [index]) => {
      this.showChosen(index === this.data.index);
    });
  }

  override setData(face: Face): void {
    super.setData(face);
    const { head, red } = this.ui;
    head.source = ResPathUtils.getShuzhiPath(HeroModule.Ins.getAvatorFromCode(face.code)?.avatar3 ?? "");
    red.active = face.isReady;
    this.showChosen(face.isChosen);
  }

  private showChosen(isChosen: boolean): void {
    this.ui.chosen.active = isChosen;
    this.getComponent(GameButton)!.enabled = !isChosen;
  }
}

interface Present {
  item: number;
  num: number;
  isChosen: boolean;
  choose(): void;
}

@RefClass
export class ActView412AddItem extends bind(BaseComponent<Present>, {
  vo: BaseItem, lb_held: GameLabel, light: Node, chosen: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(present: Present): void {
    super.setData(present);
    const { vo, lb_held, light, chosen } = this.ui;
    const { item: code, num, isChosen } = present;
    vo.data = { type: Entity.EEntityTypeItem, code, num: 0 };
    lb_held.string = NumberFormatUtils.formatNumStyle1(num);
    light.active = num > 0;
    chosen.active = isChosen;
  }
}

/** Presents raise the favour of heroes. Once it's full, one of the player's own heroes can be turned into that hero. */
@RefClass
export class ActView412 extends bind(ActivityBaseView<typeof encounter>, {
  swipe: Node, model: HeroDynamicModel, lb_name: GameLabel, heroes: ListView, btn_last: GameButton, btn_next: GameButton,
  btn_reward: GameButton, rewardRed: Node, love: Node, bar: commonProgressBar, btn_level: GameButton, heart: Node, lb_level: GameLabel,
  levelRed: Node, lb_add: GameLabel, presents: ListView, btn_main: ColorCostBtnComponent,
}) {
  override skinName = "activity/prefabs/views/412/ActView412";
  private index = 0;
  /** Index of the chosen present; -1 for none. */
  private present = -1;
  private hasSwiped = false;

  override initRunData(data?: { activityCode?: number }): void {
    super.initRunData(data);
    this.index = 0;
    this.present = -1;
  }

  override addEvents(): void {
    super.addEvents();
    const { swipe, btn_last, btn_next, btn_reward, btn_level, btn_main, love } = this.ui;
    this.onPress(btn_last, () => this.turnTo(this.index - 1));
    this.onPress(btn_next, () => this.turnTo(this.index + 1));
    for (const button of [btn_reward, btn_level]) this.onPress(button, () => this.open(ActView412Reward));
    this.onPress(btn_main, this.onMain);
    this.listen(swipe, NodeEvent.TouchStart, () => {
      this.hasSwiped = false;
    });
    this.listen(swipe, NodeEvent.TouchMove, ({ x, startX }: TouchEvent) => {
      if (this.hasSwiped || Math.abs(x - startX) <= SWIPE) return;
      this.hasSwiped = true;
      this.turnTo(this.index + (x > startX ? -1 : 1));
    });
    this.undo(() => {
      this.animateHeart(false);
      stopTweens(love);
      love.opacity = 0;
    });
  }

  /** Id of the shown hero. */
  private get hid(): number {
    return this.config.t_hero[this.index]!.h_id;
  }

  private metOf(hid: number): MetHero | undefined {
    return this.data.heroMap.find(({ h_id }) => h_id === hid);
  }

  private turnTo(index: number): void {
    // The player may swipe before the data has come.
    if (index === this.index || !this.info || !this.config.t_hero[index]) return;
    this.index = index;
    this.present = -1;
    this.draw();
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.UPDATA_ACT412_HERO_ITEM, index);
  }

  override draw(): void {
    const { index, hid, config: { t_hero, t_upLv, t_const } } = this;
    const { model, lb_name, heroes, btn_last, btn_next, rewardRed, bar, lb_level, levelRed, presents } = this.ui;
    const codes = t_hero.map(({ subType }) => HeroModule.Ins.getSomeHeroBySubType(subType)?.code ?? 0);
    btn_last.node.active = index > 0;
    btn_next.node.active = index < t_hero.length - 1;
    if (model.code !== codes[index]) model.code = codes[index]!;
    lb_name.string = HeroModule.Ins.getHeroNameFromCode(codes[index]!) ?? "";
    const { level, done, span } = favourLevel(t_upLv, this.metOf(hid)?.intimacy ?? 0);
    bar.init(Math.min(done, span), span);
    lb_level.string = String(level);
    rewardRed.active = levelRed.active = this.rows.some(({ hero, status }) => hero === hid && status === Status.AVAILABLE);
    this.animateHeart(rewardRed.active);
    heroes.dataProvider = t_hero.map(({ h_id }, i): Face => {
      const met = this.metOf(h_id);
      const isReady = !!met && !met.heroSubType && favourLevel(t_upLv, met.intimacy).isFull;
      return { index: i, code: codes[i]!, isChosen: i === index, isReady, choose: () => this.turnTo(i) };
    });
    presents.dataProvider = t_const.giftList.map(([item], i): Present => ({
      item, num: this.heldNum(Entity.EEntityTypeItem, item), isChosen: i === this.present,
      choose: () => {
        this.present = i;
        this.draw();
      },
    }));
    this.drawButton();
  }

  /** Animates the heart while a reward is waiting. */
  private animateHeart(isOn: boolean): void {
    const { heart } = this.ui;
    stopTweens(heart);
    heart.scale = 1;
    if (isOn) tween(heart).to(0.12, { scaleX: 1.18, scaleY: 1.18 }).to(0.3, { scaleX: 1, scaleY: 1 }).delay(0.5).repeat().start();
  }

  private get state(): "give" | "convert" | "turnBack" {
    const met = this.metOf(this.hid);
    if (met?.heroSubType) return "turnBack";
    return favourLevel(this.config.t_upLv, met?.intimacy ?? 0).isFull ? "convert" : "give";
  }

  private drawButton(): void {
    const { lb_add, btn_main } = this.ui;
    const { state, config: { t_const: { cost, giftList } } } = this;
    const [, favour] = giftList[this.present] ?? [];
    const looks = {
      give: { caption: i18n("赠 送"), color: BTN_COLOR.SMALL_YELLOW },
      convert: { caption: i18n("转 换"), color: BTN_COLOR.PURPLE },
      turnBack: { caption: i18n("回 溯"), color: BTN_COLOR.GREEN },
    };
    lb_add.string = state === "give" && favour ? i18n`好感度+${favour}` : "";
    btn_main.string = looks[state].caption;
    btn_main.color = looks[state].color;
    btn_main.cost = state === "give" ? null : cost.slice(0, 1);
  }

  private open(panel: typeof ActView412Reward | typeof ActView412Transform | typeof ActView412LookBack): void {
    openScreen(panel, { activityCode: this.code, h_id: this.hid });
  }

  private onMain(): void {
    if (!this.info) return;
    const { state, hid } = this;
    if (state !== "give") return this.open(state === "convert" ? ActView412Transform : ActView412LookBack);
    const [code] = this.config.t_const.giftList[this.present] ?? [];
    if (!code) return PopMgr.Ins.show(i18n("请先选择赠送道具"));
    if (!BagModule.Ins.getItemNumByID(code)) return PopMgr.Ins.show(i18n("道具不足"));
    // Each tap gives one, also before the answer to the last.
    const jsonArgs = JSON.stringify({ key: Operation.Give, hid, code });
    ActivityModule.Ins.doCommonOperation({ code: this.code, jsonArgs }).allowsEqual = true;
    this.thank();
  }

  private thank(): void {
    const { love, model } = this.ui;
    stopTweens(love);
    Object.assign(love, { opacity: 255, scale: 0.4, y: 40 });
    tween(love).to(0.25, { scaleX: 1.2, scaleY: 1.2, y: 100 }).to(0.35, { opacity: 0, y: 160 }).start();
    model.cheer();
  }
}

activity(encounter)([Act.HeroEncounter], { view: ActView412, bar: ({ config: { t_const } }) => t_const.cost.slice(0, 1) });
