import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseView } from "@/core/view/BaseView";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { CommunityWelfareModule } from "./CommunityWelfareModule";

export interface PageButton {
  caption: string;
  color?: BTN_COLOR;
  go(): void;
}

/** Texts of a page in the player's region. */
export interface Words {
  title: string;
  subtitle: string;
  text: string;
  /** Title of the rewards. */
  gifts?: string;
}

@RefClass
export class CommunityWayItem extends BaseComponent<PageButton> {
  private get button(): CommonButtonComponent {
    return this.getComponent(CommonButtonComponent)!;
  }

  override onEnable(): void {
    this.onPress(this.button, () => this.data.go());
  }

  override setData(data: PageButton): void {
    super.setData(data);
    this.button.string = i18n(data.caption);
    this.button.color = data.color ?? BTN_COLOR.YELLOW;
  }
}

/** Leads to a website. A visit brings a gift by mail. */
export abstract class CommunityPage extends bind(BaseView, {
  img_title: GameSprite, lb_title: GameLabel, lb_small_title1: GameLabel, lb_small_title2: GameLabel, lb_desc: GameLabel,
  list_rewards: ListView, ways: ListView,
}) {
  override skinName = "communityWelfare/prefabs/page";
  protected abstract readonly picture: string;
  protected abstract readonly letter: Letter;
  protected abstract readonly rewards: readonly Triple[];
  protected abstract readonly words: Words;
  protected abstract readonly buttons: readonly PageButton[];
  private claim: SentRequest | undefined;

  override addEvents(): void {
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => {
      if (code === Act.GameCommunityTask) this.updateView();
    });
  }

  override updateView(): void {
    const { img_title, lb_title, lb_small_title1, lb_small_title2, lb_desc, list_rewards, ways } = this.ui;
    const { title, subtitle, text, gifts = "福利奖励" } = this.words;
    img_title.source = this.picture;
    lb_title.string = i18n(title);
    lb_small_title1.string = i18n(subtitle);
    lb_small_title2.string = i18n(gifts);
    lb_desc.string = i18n(text);
    const status = this.isClaimed ? Status.RECEIVED : Status.UNAVAILABLE;
    list_rewards.dataProvider = this.rewards.map((reward) => ({ reward, status }));
    ways.dataProvider = [...this.buttons];
  }

  protected get isClaimed(): boolean {
    return CommunityWelfareModule.Ins.rows.some(({ letter, status }) => letter === this.letter && status === Status.RECEIVED);
  }

  /** Claims the gift. Taps during a claim only open the page. */
  protected takeGift(): void {
    if (!CommunityWelfareModule.Ins.rows.length || this.claim) return;
    if (this.isClaimed) return PopMgr.Ins.show(i18n("您已领取该份奖励，请查看信件"));
    this.claim = ActivityModule.Ins.doCommonOperation({ code: Act.GameCommunityTask, jsonArgs: JSON.stringify({ mail: this.letter }) });
    this.claim.whenEnded(() => {
      this.claim = undefined;
    });
  }
}

/** Returns the gifts for visiting the forum, and those for following the game's pages. */
export function communityGifts(): { visiting: readonly Triple[]; following: readonly Triple[] } {
  const [visiting = [], following = []] = ConfigMgr.getConstJson<Triple[][]>("CommunityWelfare") ?? [];
  return { visiting, following };
}
