import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { isAffordable } from "@/rules/activity/exchange";
import { recruit } from "@/rules/activity/recruit";
import { RewardList } from "../../common/entites/RewardList";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import { TriesBar } from "../TriesBar";

/** A ship with heroes from overseas. */
@RefClass
export class ActView400 extends bind(ActivityBaseView<typeof recruit>, {
  guest1: HeroDynamicModel, guest2: HeroDynamicModel, guest3: HeroDynamicModel, arrival: GameSpine, lb_desc_0: GameLabel, draws: TriesBar,
}) {
  override draw(): void {
    const { ui, config: { t_const: { cost, max_times = 0 }, t_pool = [] }, data } = this;
    const heroes = t_pool.flatMap(({ reward: [type, code] }) => (type === Number(Entity.EEntityTypeHero) ? code : []));
    for (const [i, model] of [ui.guest1, ui.guest2, ui.guest3].entries()) model.code = heroes[i] ?? 0;
    ui.arrival.node.active = false;
    ui.lb_desc_0.string = i18n`已招募${Math.min(data.extractTimes, max_times)}/${max_times}次`;
    ui.draws.node.active = !!cost;
    if (!cost) return;
    ui.draws.data = {
      captions: [i18n("招募1次"), i18n("招募10次")], cost,
      onTry: (times) => {
        ActivityModule.Ins.setRuntimeData(this.code, { isOpted: true });
        this.operate({ times }, (reward) => this.play(reward));
      },
    };
  }

  private play(reward: HeldReward): void {
    const { arrival, draws } = this.ui;
    // Lists heroes, then items, and nothing else.
    const entityList = new RewardList();
    for (const listedType of [Entity.EEntityTypeHero, Entity.EEntityTypeItem]) {
      for (const loader of reward.loaders) if (loader.type === Number(listedType)) entityList.addEntity(loader);
    }
    const mulConfig = draws.repeatConfig((num) => i18n`再开${num}次`, { showsPrices: true });
    const show = (): void => reward.show({ entityList, mulConfig });
    if (draws.isSkipped) return show();
    AudioMgr.Ins.playSound(AudioConfig.UI_Recruit);
    this.undo(showOnce(arrival, "arrive", show));
  }
}

activity(recruit)([Act.OverseasRecruit], {
  view: ActView400,
  /** Open while draws are left or affordable, and after a draw until the player leaves. */
  isOpen: ({ code, config: { t_const: { max_times = 0 } }, data: { extractTimes }, rows, held }) =>
    extractTimes < max_times ||
    !!(ActivityModule.Ins.getRuntimeData(code) as { isOpted?: boolean } | undefined)?.isOpted ||
    isAffordable({ rows, held }),
});
