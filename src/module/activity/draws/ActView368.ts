import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { ConfigOf } from "@/rules/activity";
import { sailing } from "@/rules/activity/sailing";
import { canPay } from "../../common/entites/EntityDataLoader";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { ActView23BgComp } from "../race/ActView23";
import { TriesBar } from "../TriesBar";
import { ActView368ItemComp } from "./ActView368ItemComp";

const SAIL_SECONDS = 1.6;
/** Pixels by which the other ships fall behind meanwhile. */
const FALL_BEHIND = 60;
/** Number of ships shown ahead of the player's. */
const AHEAD = 3;

/** The player's ship between those before and behind it. */
@RefClass
export class ActView368 extends bind(ActivityBaseView<typeof sailing>, {
  ActView368Self: ActView368ItemComp,
  ActView368Item1: ActView368ItemComp, ActView368Item2: ActView368ItemComp, ActView368Item3: ActView368ItemComp,
  ActView368Item4: ActView368ItemComp, ActView368Item5: ActView368ItemComp, ActView368Item6: ActView368ItemComp,
  fleet: Node, bg_1: ActView23BgComp, bg_2: ActView23BgComp, content: ListView, additions: TriesBar,
}) {
  override skinName = "activity/prefabs/views/Actview368";
  override readonly blocksWindow = true;

  override addEvents(): void {
    super.addEvents();
    // Reloads the data, since other players have moved on.
    ActivityModule.Ins.requestData(this.code);
    this.undo(() => this.reset());
  }

  private get others(): ActView368ItemComp[] {
    const { ui } = this;
    return [ui.ActView368Item1, ui.ActView368Item2, ui.ActView368Item3, ui.ActView368Item4, ui.ActView368Item5, ui.ActView368Item6];
  }

  /** Shows or hides the ranks, which aren't known while ships are sailing. */
  private showPlaces(areKnown: boolean): void {
    for (const { ui: { RankNode } } of [this.ui.ActView368Self, ...this.others]) RankNode.node.active = areKnown;
  }

  override draw(): void {
    const { ui, config: { t_const: { cost } }, data } = this;
    // If the record has both `config` and `content`, the rewards are in `content`.
    const { t_reward_n } = Json.parse(this.info!.content) as ConfigOf<typeof sailing>;
    this.reset();
    const { self, rankPre, rankAft, rankOther } = data;
    // Both lists end with the player's neighbour. If fewer are ahead, the places farthest from the player stay empty.
    const ahead = Array.from({ length: AHEAD }, (_, i) => rankPre[rankPre.length - AHEAD + i]);
    const sailors = self ? [...ahead, ...[...rankAft].reverse()] : [...rankOther].sort((a, b) => a.rank - b.rank);
    for (const [i, ship] of this.others.entries()) ship.data = { rankData: sailors[i], isself: false };
    ui.ActView368Self.data = { rankData: self, isself: true };
    ui.content.dataProvider = GeneralConfig.convertRewardList(t_reward_n.map(({ rewards }) => rewards[0]!));
    // The price of one is enough: of ten, the server adds as many as the player can pay for.
    ui.additions.data = {
      captions: [i18n("添加1次"), i18n("添加10次")], cost, allows: () => canPay(cost),
      onTry: (num) => void this.operate({ num }, (reward) => this.sail(reward)),
    };
  }

  private sail(reward: HeldReward): void {
    const { additions, bg_1, bg_2, fleet } = this.ui;
    const show = (): void => reward.show({ mulConfig: additions.repeatConfig((num) => i18n`添加${num}次`) });
    if (additions.isSkipped) return show();
    AudioMgr.Ins.playSound(AudioConfig.Fish_Cast);
    bg_1.setFloatTime(SAIL_SECONDS);
    bg_2.setFloatTime(SAIL_SECONDS);
    this.showPlaces(false);
    tween(fleet).to(SAIL_SECONDS, { x: -FALL_BEHIND }).start();
    this.after(SAIL_SECONDS, show);
  }

  /** Stops the animation, with all ships at their places. */
  private reset(): void {
    const { fleet } = this.ui;
    stopTweens(fleet);
    fleet.x = 0;
    this.showPlaces(true);
  }
}

activity(sailing)([Act.NewNormalDraw2], {
  view: ActView368,
  bar: paymentItems, hasMoney: false, ranks: { board: "ActView368Rank", prizes: "ActView368Reward" },
});
