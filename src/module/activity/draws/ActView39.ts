import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ease } from "@/engine/ease";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce, showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tableDraw } from "@/rules/activity/tableDraw";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { TriesBar } from "../TriesBar";

/** Where gifts hang in the tree. */
const PLACES = [[0, 180], [-62, 96], [66, 84], [-110, 0], [4, 20], [112, -6], [-150, -96], [-46, -80], [60, -92], [154, -104]] as const;
const COLOURS = 4;
const GROUND = -350;
const SECONDS = { fall: 0.5, next: 0.08, opened: 0.9 };

@RefClass
export class ActView39Gift extends bind(ListItemRenderComponent<number>, { gift: GameSprite, burst: GameSpine }) {
  override setData(place: number): void {
    super.setData(place);
    const { gift, burst } = this.ui;
    const [x, y] = PLACES[place]!;
    stopTweens(this.node);
    this.node.setPosition(x, y);
    gift.node.active = true;
    gift.source = `activity/new_ui/39/gift${place % COLOURS}`;
    burst.node.active = false;
  }

  /** Drops the gift, which then bursts open. */
  drop(delay: number): void {
    const { gift, burst } = this.ui;
    tween(this.node)
      .delay(delay)
      .to(SECONDS.fall, { y: GROUND }, { ease: ease.outBounce })
      .call(() => {
        gift.node.active = false;
        showOnce(burst, "ui_shengdanshu_lh");
      })
      .start();
  }

  override onDisable(): void {
    stopTweens(this.node);
  }
}

/** A tree that shakes until gifts fall. */
@RefClass
export class ActView39 extends bind(ActivityBaseView<typeof tableDraw>, {
  _node_effectTree: GameSpine, gifts: ListView, shakes: TriesBar,
}) {
  override draw(): void {
    const { ui, config: { cost } } = this;
    ui._node_effectTree.repeat("daiji");
    ui.gifts.dataProvider = PLACES.map((_, i) => i);
    ui.shakes.data = {
      captions: [i18n("摇1次"), i18n("摇10次")], cost, onTry: (num) => void this.operate({ num }, (reward) => this._shake(reward, num)),
    };
  }

  private _shake(reward: HeldReward, num: number): void {
    const { _node_effectTree, gifts, shakes } = this.ui;
    const show = (): void => reward.show({ mulConfig: shakes.repeatConfig((times) => i18n`再摇${times}次`) });
    if (shakes.isSkipped) return show();
    AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
    this.undo(playOnce(_node_effectTree, "ui_shengdanshu", () => {
      const places = PLACES.map((_, i) => i);
      for (let i = 0; i < num; i++) {
        const [place] = places.splice(RandomUtils.getRandomInt(0, places.length - 1), 1);
        gifts.getItemCompByIndex<ActView39Gift>(place!)?.drop(i * SECONDS.next);
      }
      this.after(num * SECONDS.next + SECONDS.fall + SECONDS.opened, show);
    }));
  }
}

activity(tableDraw)([Act.ChristmasTurntable], { view: ActView39, bar: paymentItems });
