import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { HeroLO } from "@/config/hero";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { parseColor } from "@/engine/color";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { favours, type Goddess, intimacyOf, mostIntimacy } from "@/rules/activity/favours";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { canPay } from "../../common/entites/EntityDataLoader";
import { HeroModule } from "../../hero/HeroModule";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { Ladder } from "../Ladder";

interface Look {
  bigBgSource: string;
  isShowGiveBtnLb: boolean;
  roleModuleY: number;
  giveSpineSource: string;
  giveSpineAniName: string;
  bigBgSpineSource: string;
  bigBgSpineAniName: string;
}

const UI = "activity/new_ui/355";
const DEFAULT = 355;
const LOOKS: Readonly<Record<number, Look>> = {
  [DEFAULT]: {
    bigBgSource: `${UI}/garden`, isShowGiveBtnLb: true, roleModuleY: -150, giveSpineSource: `${UI}/spine/ui_songli/ui_songli`,
    giveSpineAniName: "ui_songli", bigBgSpineSource: `${UI}/spine/ui_huaban/ui_huaban`, bigBgSpineAniName: "ui_huaban",
  },
};

/** The colours of names, by quality. */
const COLORS: Readonly<Record<number, string>> = { 2: "#e7ec74", 3: "#84cbe9", 4: "#f788f0", 5: "#f47a5e", 6: "#ff6f77", 7: "#fde963" };
const NONE = -1;
/** Number of presents that fill the row; fewer are centred. */
const PLACES = 4;

interface Friend {
  hero: number;
  intimacy: number;
  isChosen: boolean;
}

interface Present {
  reward: Triple;
  heldNum: number;
  /** The intimacy that it adds. */
  initmacy: number;
  isChosen: boolean;
}

@RefClass
export class ActView355HeroItem extends bind(ListItemRenderComponent<Friend>, {
  head: BaseItem, chosen: Node, lb_name: GameLabel, lb_intimacy: GameLabel,
}) {
  override setData(friend: Friend): void {
    super.setData(friend);
    const { head, chosen, lb_name, lb_intimacy } = this.ui;
    head.data = { type: Entity.EEntityTypeHero, code: friend.hero, num: 0 };
    chosen.active = friend.isChosen;
    this.getComponent(GameButton)!.enabled = !friend.isChosen;
    lb_name.string = HeroModule.Ins.getHeroNameFromCode(friend.hero) ?? "";
    lb_name.node.color = parseColor(COLORS[HeroLO.get(friend.hero)?.quality ?? 0] ?? "#ffffff");
    lb_intimacy.string = String(friend.intimacy);
  }
}

@RefClass
export class ActView355GiftItem extends bind(ListItemRenderComponent<Present>, {
  vo: BaseItem, chosen: Node, lb_held: GameLabel, lb_liked: GameLabel,
}) {
  override setData(present: Present): void {
    super.setData(present);
    const { vo, chosen, lb_held, lb_liked } = this.ui;
    const [type, code] = present.reward;
    vo.data = { type, code, num: 0 };
    chosen.active = present.isChosen;
    lb_held.string = String(present.heldNum);
    lb_liked.string = `+${present.initmacy}`;
  }
}

/** Presents raise the intimacy of heroes, who give rewards for it. */
@RefClass
export class ActView355 extends bind(ActivityBaseView<typeof favours>, {
  img_ground: GameSprite, petals: GameSpine, model: HeroDynamicModel, heroes: ListView, gifts: ListView, progress: Ladder,
  lb_intimacy: GameLabel, lb_gain: GameLabel, giving: GameSpine, btn_give: CommonButtonComponent,
}) {
  private heroIndex = 0;
  private giftIndex = NONE;

  override addEvents(): void {
    super.addEvents();
    const { heroes, gifts, btn_give, lb_gain } = this.ui;
    this.onPick(heroes, (_hero, index) => {
      if (index === this.heroIndex) return;
      this.heroIndex = index;
      this.giftIndex = NONE;
      this.draw();
    });
    this.onPick(gifts, (_gift, index) => {
      this.giftIndex = index;
      this.showGifts();
    });
    this.onPress(btn_give, () => this.give());
    btn_give.enabled = true;
    this.undo(() => {
      for (const { node } of [lb_gain, this.ui.giving]) {
        stopTweens(node);
        node.active = false;
      }
    });
  }

  private get goddess(): Goddess {
    return this.config[this.heroIndex] ?? this.config[0]!;
  }

  private get look(): Look {
    return LOOKS[this.code] ?? LOOKS[DEFAULT]!;
  }

  override draw(): void {
    const { ui, config, data, goddess, look } = this;
    const { hero: code, steps } = goddess;
    const intimacy = intimacyOf(data, code);
    if (this.hasNewData) this.giftIndex = NONE;
    ui.giving.node.active = false;
    ui.img_ground.source = look.bigBgSource;
    ui.petals.source = look.bigBgSpineSource;
    ui.petals.repeat(look.bigBgSpineAniName);
    ui.btn_give.string = look.isShowGiveBtnLb ? i18n("赠 送") : "";
    ui.btn_give.node.active = true;
    ui.model.code = code;
    ui.model.node.y = look.roleModuleY;
    ui.heroes.dataProvider = config.map(({ hero }, i) => ({ hero, intimacy: intimacyOf(data, hero), isChosen: i === this.heroIndex }));
    ui.progress.show(this, steps.map(({ rewards, intimacy: max }, i) => ({
      id: i + 1, rewards, key: Math.min(intimacy, max), max, status: intimacy >= max ? Status.RECEIVED : Status.UNAVAILABLE,
    })));
    ui.lb_intimacy.string = i18n`亲密度：${intimacy}`;
    this.showGifts();
  }

  private showGifts(): void {
    this.ui.gifts.dataProvider = this.goddess.gifts.map(({ gift, intimacy }, i): Present => (
      { reward: gift, heldNum: this.heldNum(gift[0], gift[1]), initmacy: intimacy, isChosen: i === this.giftIndex }
    ));
  }

  private give(): void {
    const { hero, gifts } = this.goddess;
    const { gift, intimacy } = gifts[this.giftIndex] ?? {};
    const place = this.giftIndex + (PLACES - gifts.length) / 2;
    if (!gift || !intimacy) return PopMgr.Ins.show(i18n("请先选择赠送道具"));
    if (this.isBusy || !canPay([gift])) return;
    const { look, ui: { giving, btn_give } } = this;
    const send = (): void => {
      this.operate({ id: hero, itemId: gift[1] }, (reward) => {
        this.showGain(intimacy, place);
        this.ui.model.cheer();
        reward.show();
      });
    };
    btn_give.enabled = false;
    giving.source = look.giveSpineSource;
    giving.node.active = true;
    giving.play(look.giveSpineAniName, false);
    tween(giving.node)
      .delay(0.8)
      .call(() => {
        giving.node.active = false;
        btn_give.enabled = true;
        if (intimacyOf(this.data, hero) < mostIntimacy(this.config)) return send();
        this.askFirst({
          cost: [gift],
          costTips: i18n("。此女神亲密度已达最大值，后续无奖励，是否继续赠送物品？"),
          source: "ActView355",
        }, send);
      })
      .start();
  }

  /** Shows the intimacy gained, rising from the present's place in the row. */
  private showGain(intimacy: number, place: number): void {
    const { lb_gain } = this.ui;
    const { node } = lb_gain;
    stopTweens(node);
    lb_gain.string = `+${intimacy}`;
    Object.assign(node, { x: 170 * place - 251, y: -300, scale: 0, opacity: 255, active: true });
    tween(node)
      .parallel(
        tween(node).to(1.5, { y: -140 }, { ease: ease.outSine }),
        tween(node).to(1, { scaleX: 1, scaleY: 1 }, { ease: ease.outBack }),
      )
      .delay(0.1)
      .to(0.3, { opacity: 0 })
      .call(() => {
        node.active = false;
      })
      .start();
  }
}

activity(favours)([Act.IWD_IntimacyGift], { view: ActView355 });
