import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { production } from "@/rules/activity/production";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { requestOnce } from "../../common/once";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { FestivalButton } from "./FestivalButton";

/** Number of rewards shown. */
const PLACES = 5;

/** A reward ready to be collected. */
@RefClass
export class PiledReward extends bind(ListItemRenderComponent<Triple>, { icon: GameSprite }) {
  override setData(reward: Triple): void {
    super.setData(reward);
    const [type, code] = reward;
    this.ui.icon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
  }
}

/** A festival's full screen, with buttons to its activities and the rewards ready to be collected. */
export abstract class FestivalSquare extends bind(ActivityBaseView<typeof production>, {
  btn_1016: FestivalButton, gp_19_rewards: ListView, gp_19_rewards_btn: CommonButtonComponent, lb_piled: GameLabel,
}) {
  override isOpaque = true;
  protected abstract readonly emptyTip: string;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.gp_19_rewards_btn, this._onBtn19RewardTap);
    this.onPick(this.ui.gp_19_rewards, this._onBtn19RewardTap);
    const { DATA_UPDATE, INFOS_UPDATE } = ActivityModuleEventType;
    this.listen(ActivityModule.Ins, [DATA_UPDATE, INFOS_UPDATE], this.showPacks);
    this.showPacks();
    // The screen closes when the festival ends.
    this.listen(ActivityModule.Ins, INFOS_UPDATE, () => {
      if (!ActivityModule.Ins.isOpen(this.code)) this.close();
    });
  }

  /** Shows the button to the packs while they are open. */
  protected showPacks(): void {
    const { btn_1016 } = this.ui;
    btn_1016.node.active = ActivityModule.Ins.isOpen(btn_1016.code);
  }

  override draw(): void {
    const { rewards } = this.data;
    const { gp_19_rewards, gp_19_rewards_btn, lb_piled } = this.ui;
    gp_19_rewards.dataProvider = rewards.slice(0, PLACES);
    gp_19_rewards_btn.color = rewards.length ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    lb_piled.string = rewards.length ? `x${rewards.length}` : "";
    for (const [i, node] of gp_19_rewards.node.children.entries()) this.place(node, i);
  }

  /** Places a reward's node, if the list doesn't lay them out. */
  protected place(_node: Node, _index: number): void {}

  private _onBtn19RewardTap(): void {
    const { code } = this;
    if (this.data.rewards.length) requestOnce(`piled ${code}`, () => ActivityModule.Ins.getCommonReward({ code }));
    else PopMgr.Ins.show(i18n(this.emptyTip));
  }
}
