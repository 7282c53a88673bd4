import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { SkillBaseLO } from "@/config/battle";
import { HeroDermaLO, HeroLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GiftRow, uniques } from "@/rules/activity/gifts";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { HandBookHeroDetailView } from "../../handBook/HandBookHeroDetailView";
import { HandBookSkinDetailView } from "../../handBook/HandBookSkinDetailView";
import { SkillItemComponent } from "../../heroSkill/SkillItemComponent";
import { SummonerSkinSubView } from "../../summoner/SummonerSkinSubView";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { showRowButton } from "../rowButton";

/** What a card shows. `picture` is the background; `isTrainer` marks a skin of the trainer. */
type HeroLook = readonly [code?: number, picture?: string, text?: string, isTrainer?: number, skillCode?: number];

export interface OfferRow extends GiftRow {
  /** The player has it, wherever it came from. */
  isOwned?: boolean;
  /** Lists all that is bought, beside the button over the rewards. */
  showRewards?(button: Node): void;
}

interface HeroOffer extends OfferRow {
  /** Folder of the background picture. */
  folder: string;
  tap(): void;
}

const DEFAULT_PICTURE = "activity/new_ui/45006/xkyx_img_jsk1";

/** A hero or skin on sale. */
@RefClass
export class HeroOfferCard extends bind(ListItemRenderComponent<HeroOffer>, {
  bg: GameSprite, model: HeroDynamicModel, lb_name: GameLabel, lb_text: GameLabel, skill: SkillItemComponent, rewards: ListView,
  btn_rewards: GameButton, btn_details: GameButton, btn_buy: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    const { btn_buy, btn_rewards, btn_details, bg } = this.ui;
    this.onPress(btn_buy, () => this.data.tap());
    this.onPress(btn_rewards, () => this.data.showRewards?.(btn_rewards.node));
    for (const part of [btn_details, bg]) this.onPress(part, this.showDetails);
  }

  private get look() {
    const [code = 0, picture, text = "", isTrainer, skillCode] = this.data.look as HeroLook;
    return { code, picture, text, isTrainer, skillCode };
  }

  override setData(offer: HeroOffer): void {
    super.setData(offer);
    const { bg, model, lb_name, lb_text, skill, rewards, btn_rewards, btn_buy } = this.ui;
    const { look } = this;
    const { code, picture, text } = look;
    const skillCode = look.skillCode ?? HeroDermaLO.get(code)?.skill;
    bg.source = picture ? offer.folder + picture : DEFAULT_PICTURE;
    model.avatar = HeroLO.get(code)?.avatarCode ?? code;
    lb_name.string = i18n(ActivityModule.Ins.getLang(offer.title!));
    const skillName = SkillBaseLO.get(skillCode ?? 0)?.name;
    lb_text.string = !text && skillName ? i18n`专属技能：${skillName}` : i18n(ActivityModule.Ins.getLang(text));
    skill.node.active = !!skillCode;
    if (skillCode) skill.data = { code: skillCode };
    skill.ui.skillName.node.active = !!text;
    skill.ui.activeSkill.active = skill.ui.passiveSkill.active = false;
    btn_rewards.node.active = !!offer.showRewards;
    rewards.dataProvider = GeneralConfig.convertRewardList(offer.rewards?.slice(1));
    UIUtils.setGrey(this.node, !!offer.isOwned || offer.status === Status.HASBUY);
    showRowButton(btn_buy, offer, { [Status.AVAILABLE]: i18n("领取"), [Status.HASBUY]: i18n("已购买") });
  }

  private showDetails(): void {
    const { code, isTrainer } = this.look;
    if (!code) return;
    if (HeroLO.get(code)) openScreen(HandBookHeroDetailView, { code });
    else if (isTrainer) openScreen(SummonerSkinSubView, code);
    else openScreen(HandBookSkinDetailView, { skinCode: code });
  }
}

/** Heroes and skins on sale, each on a card. */
export abstract class HeroOffers extends bind(ActivityBaseView<typeof uniques>, { list: ScrollerListComponent }) {
  override skinName = "activity/prefabs/views/45006/ActView45006";
  protected readonly folder: string = "activity/new_ui/45006/";

  override draw(): void {
    const offers = this.offers(this.rows.filter(({ isHidden }) => !isHidden));
    this.ui.list.replaceAll(
      offers.map((row): HeroOffer => ({ ...row, folder: this.folder, tap: () => this.onBtnTap(row) })),
    );
  }

  /** Returns the rows to show, in display order. */
  protected offers(rows: GiftRow[]): OfferRow[] {
    return rows;
  }

  private onBtnTap(row: OfferRow): void {
    if (row.isOwned) PopMgr.Ins.show(i18n("已获得"));
    else if (row.status === Status.HASBUY) PopMgr.Ins.show(i18n("已购买"));
    else this.tap(row);
  }
}
