import { ListView } from "@/component/ui/list/ListView";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RING, treasureHunt } from "@/rules/activity/treasureHunt";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { TriesBar } from "../TriesBar";
import { cellsOf, LuckyTableItemComp } from "./LuckyTableItemComp";

/** Seconds until the light and the first find, from find to find, after the best one, and from the last one to the pop-up. */
const SECONDS = { light: 0.8, first: 1.4, next: 0.3, best: 1.4, last: 0.6 };

/** A map with finds around the best one. */
@RefClass
export class ActView367 extends bind(ActivityBaseView<typeof treasureHunt>, {
  reward_parent: ListView, btn_center: LuckyTableItemComp, spine0: GameSpine, lightSpine: GameSpine,
  progressNode: GameLabel, hunts: TriesBar,
}) {
  override skinName = "activity/prefabs/views/Actview367";
  override readonly blocksWindow = true;

  override draw(): void {
    const { ui, config: { t_reward_n, t_const: { cost, sure } }, data } = this;
    const cells = cellsOf(t_reward_n.map(({ rewards }) => rewards), RING);
    ui.spine0.node.active = ui.lightSpine.node.active = false;
    ui.btn_center.data = cells.pop()!;
    ui.reward_parent.dataProvider = cells;
    ui.progressNode.node.active = !!sure;
    ui.progressNode.string = sure ? i18n`再寻宝${sure - data.missed}次必得大奖` : "";
    ui.hunts.data = {
      captions: [i18n("寻宝一次"), i18n("寻宝十次")], cost, skip: "Act367ToggleText",
      onTry: (num) => void this.operate({ num }, (reward) => this.play(reward)),
    };
  }

  private play(reward: HeldReward): void {
    const { spine0, lightSpine, hunts } = this.ui;
    const show = (): void => reward.show({ mulConfig: hunts.repeatConfig((num) => i18n`寻宝${num}次`) });
    if (hunts.isSkipped) return show();
    AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
    this.undo(showOnce(spine0, "ui_xunbaoyiji"));
    this.after(SECONDS.light, () => this.undo(showOnce(lightSpine, "ui_liangguang")));
    const { bingo } = reward.info as { bingo: number[] };
    // Finds with the same index are found together.
    const places = bingo.flatMap((index) => this.config.t_reward_n.flatMap((find, place) => (find.index === index ? place : [])));
    let time = SECONDS.first;
    let lastTime = 0;
    for (const place of places) {
      this.after(time, () => this.light(place));
      lastTime = time;
      time += place < RING.length ? SECONDS.next : SECONDS.best;
    }
    this.after(lastTime + SECONDS.last, show);
  }

  private light(place: number): void {
    const { reward_parent, btn_center } = this.ui;
    const isBest = place >= RING.length;
    AudioMgr.Ins.playSound(isBest ? AudioConfig.UI_GetHero : AudioConfig.UI_Equip);
    const cell = isBest ? btn_center : reward_parent.getItemCompByIndex<LuckyTableItemComp>(place);
    cell?.flash();
  }
}

activity(treasureHunt)([Act.NewNormalDraw, Act.ImmortalTreasure], { view: ActView367, bar: paymentItems });
