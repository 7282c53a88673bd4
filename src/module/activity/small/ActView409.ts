import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { openPage } from "@/core/utils/openPage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { shown } from "@/rules/activity/shown";
import { PlayerModule } from "../../player/PlayerModule";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** Texts are keys; `url` is the ranking's own page. */
interface Settings {
  t_const?: { backgroud?: string; title1?: string; reward1?: string; title2?: string; reward2?: string; url?: string };
}

/** Leads to a ranking of teams on a website. */
@RefClass
export class ActView409 extends bind(ActivityBaseView<typeof shown>, {
  img_ground: GameSprite, lb_title1: GameLabel, lb_reward1: GameLabel, lb_title2: GameLabel, lb_reward2: GameLabel,
  btn_go: CommonButtonComponent,
}) {
  private get settings(): NonNullable<Settings["t_const"]> {
    return (this.config as Settings).t_const ?? {};
  }

  private get page(): string | undefined {
    const { url } = this.settings;
    if (!url) return undefined;
    const separator = url.includes("?") ? "&" : "?";
    return `${url}${separator}role_id=${PlayerModule.Ins.playerId}`;
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_go, () => openPage(this.page));
  }

  override draw(): void {
    const { backgroud = "zlcb_img_bg.png", title1 = "", reward1 = "", title2 = "", reward2 = "" } = this.settings;
    const { img_ground, lb_title1, lb_reward1, lb_title2, lb_reward2, btn_go } = this.ui;
    img_ground.source = `activity/new_ui/409/${backgroud}`;
    const textOf = (key: string): string => key && i18n(this.getLang(key));
    lb_title1.string = textOf(title1);
    lb_reward1.string = textOf(reward1);
    lb_title2.string = textOf(title2);
    lb_reward2.string = textOf(reward2);
    btn_go.node.active = !!this.page;
  }
}

// Without data it's closed, whatever this says: such players don't take part.
activity(shown)([Act.OfflineFightCapRank], { view: ActView409, isOpen: () => true });
