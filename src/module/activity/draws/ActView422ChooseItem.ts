import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { escapeRichText } from "@/engine/richText";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UNLIMITED, type Win } from "@/rules/activity/eggs";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";

export interface EggPrize {
  reward: Triple;
  /** Number left of a rare prize, or UNLIMITED; undefined for others. */
  curNum: number | undefined;
  color: number;
  type: number;
}

/** What an egg may hold. */
@RefClass
export class ActView422ChooseItem extends bind(ListItemRenderComponent<EggPrize>, {
  base_item: BaseItem, numSp: Node, numLb: GameLabel, lightSpine: Node,
}) {
  override setData(prize: EggPrize): void {
    super.setData(prize);
    const { base_item, numSp, numLb, lightSpine } = this.ui;
    const { reward, curNum = -1 } = prize;
    base_item.data = GeneralConfig.entityOf(reward);
    lightSpine.active = curNum > 0;
    numSp.active = curNum >= 0 && curNum < UNLIMITED;
    numLb.string = i18n`限量:${curNum}`;
    base_item.getComponent(GrayEffect)!.enabled = curNum === 0;
  }
}

/** Who has won a rare prize. */
@RefClass
export class ActView422TalkItem extends bind(ListItemRenderComponent<Win>, { lb_win: GameRichText }) {
  override setData(win: Win): void {
    super.setData(win);
    const [[type, code, num] = []] = win.rareReward;
    const prize = EntityDataLoader.Ins.getDataLoaderByTypeCode(type ?? 0, code ?? 0)?.name ?? "";
    const name = `<color=#69ffcc>${escapeRichText(win.name)}</color>`;
    const won = `<color=#ffde46>${i18n`${prize}X${num}`}</color>`;
    this.ui.lb_win.string = `<outline color=#000000 width=3>${i18n`恭喜${name}砸金蛋，砸中${won}`}</outline>`;
  }
}
