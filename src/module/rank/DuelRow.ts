import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { BattleReplays } from "../battle/BattleReplays";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { NO_CAPTURE } from "../player/showPlayer";

interface Side {
  info?: BaseInfo;
  /** Rich text below the name. */
  text: string;
  /** Called instead of opening the player's card. */
  show?(): void;
}

export interface Duel {
  battleType: BattleType;
  battleUuid: string;
  /** 0 if it isn't known. */
  battleDt: number;
  /** Result for the left side; left out if the row doesn't tell it. */
  result?: Result;
  left: Side;
  right: Side;
}

const WINNERS: Partial<Record<Result, "left" | "right">> = {
  [Result.EBattleResultWin]: "left",
  [Result.EBattleResultLose]: "right",
};

/** A past duel with a button for its replay. */
@RefClass
export class DuelRow extends bind(ListItemRenderComponent, {
  itemBg: Node,
  plainBg: Node,
  leftHead: PlayerHeadDataComponent,
  leftName: GameLabel,
  leftText: GameRichText,
  leftResultImg: GameSprite,
  leftRetLable: GameLabel,
  rightHead: PlayerHeadDataComponent,
  rightName: GameLabel,
  rightText: GameRichText,
  rightResultImg: GameSprite,
  rightRetLable: GameLabel,
  battleDate: GameLabel,
  watchBtn: GameButton,
}) {
  private duel: Duel | undefined;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.watchBtn, () => {
      if (this.duel) BattleReplays.Ins.play(this.duel.battleUuid, this.duel.battleType);
    });
  }

  protected draw(duel: Duel): void {
    this.duel = duel;
    const { ui } = this;
    const winner = duel.result && WINNERS[duel.result];
    ui.itemBg.active = duel.result !== undefined;
    ui.plainBg.active = !ui.itemBg.active;
    // The picture has the winner's colour on the left.
    ui.itemBg.scaleX = winner === "right" ? -1 : 1;
    for (const side of ["left", "right"] as const) {
      const { info, text, show } = duel[side];
      const head = ui[`${side}Head`];
      Object.assign(head, duel.battleType === BattleType.EBattleTypeQualifying ? { blockArrest: true, blockVisit: true } : NO_CAPTURE);
      head.setData({ baseInfo: info, useAutoCB: show });
      ui[`${side}Name`].string = info?.name ?? "";
      ui[`${side}Text`].string = text;
      const hasWon = side === winner;
      ui[`${side}ResultImg`].source = winner ? `qualifying/ui/auto/gj_img_${hasWon ? "shengli" : "shibai"}` : "";
      ui[`${side}RetLable`].string = winner ? i18n(hasWon ? "胜" : "败") : "";
    }
    ui.battleDate.string = duel.battleDt ? TimerManager.Ins.getFormatBySecond5(duel.battleDt) : "";
  }
}
