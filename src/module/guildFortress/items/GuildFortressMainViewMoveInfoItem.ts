import { ProgressBar } from "@/engine/components/ProgressBar";
import { parseColor } from "@/engine/color";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { openScreen } from "../../common/openScreen";
import { GuildFortressBattleOperateType as Operate } from "../battle/FortressOrders";
import { GuildFortressBattleEvent } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";

export enum GuildFortressMainViewMoveInfoItemType {
  Enemy = 0,
  Myself = 1,
}

export interface MoveInfo {
  type: GuildFortressMainViewMoveInfoItemType;
  state: State;
  /** 0 if the state has no time limit. */
  startDt: number;
  endDt: number;
  buildName?: string;
}

interface Look {
  icon: string;
  text: string;
  color?: string;
}

const LOOKS: Record<State, Look> = {
  [State.Init]: { icon: "blz_icon_zhushou", text: "布阵中..." },
  [State.Dead]: { icon: "common_icon_ytg", text: "复活中...", color: "#FFD34B" },
  [State.StandBy]: { icon: "blz_icon_zhushou", text: "驻守中..." },
  [State.Move]: { icon: "blz_icon_zhushou", text: "行军中..." },
  [State.Fight]: { icon: "blz_img_dz", text: "战斗中..." },
  [State.Fail]: { icon: "common_icon_ytg", text: "已淘汰" },
};
/** Shown for dead fighters without lives, who don't come back automatically. */
const FALLEN: Look = { icon: "common_icon_ytg", text: "已倒下", color: "#FFD34B" };
const ATTACK: Look = { icon: "common_icon_boss", text: "敌袭", color: "#F85757" };

/** Row with the player's current action, or the next enemy attack. */
@RefClass
export class GuildFortressMainViewMoveInfoItem extends bind(BaseComponent<MoveInfo>, {
  itemIcon: GameSprite, moveBar: ProgressBar, itemTips: GameLabel, timeTips: GuildFortressCountDownComp, locationBtn: GameButton,
  speedBtn: GameButton,
}) {
  override onEnable(): void {
    this.onPress(this, this.showAttacks);
    this.onPress(this.ui.locationBtn, () => {
      if (this.isEnemy) this.showAttacks();
      else this.locate();
    });
    this.onPress(this.ui.speedBtn, () => GuildFortressBattleMgr.Ins.doOperate(Operate.SpeedUp));
  }

  private get isEnemy(): boolean {
    return this.data.type === GuildFortressMainViewMoveInfoItemType.Enemy;
  }

  private get look(): Look {
    const { state, endDt } = this.data;
    if (this.isEnemy) return ATTACK;
    return state === State.Dead && !endDt ? FALLEN : LOOKS[state];
  }

  private showAttacks(): void {
    openScreen("guildFortressEnemyAttackListView");
  }

  private locate(): void {
    const me = GuildFortressBattleMgr.Ins.myPlayerInfo;
    if (me) GuildFortressBattleMgr.Ins.dispatchEvent(GuildFortressBattleEvent.LocationTile, me.gridId);
  }

  override setData(info: MoveInfo): void {
    super.setData(info);
    const { itemIcon, moveBar, itemTips, timeTips, locationBtn, speedBtn } = this.ui;
    const { state, startDt, endDt, buildName = "" } = info;
    const { icon, text, color = "#FFFFFF" } = this.look;
    this.getComponent(GameButton)!.enabled = this.isEnemy;
    itemIcon.source = `guildFortress/new_ui/auto/${icon}`;
    itemTips.string = i18n(text);
    itemTips.node.color = parseColor(color);
    speedBtn.node.active = !this.isEnemy && state === State.Move;
    locationBtn.node.active = !speedBtn.node.active;
    const { now } = TimerManager.Ins;
    if (endDt > now) timeTips.startCountDown(endDt - Math.floor(now));
    else timeTips.setTxt(state === State.StandBy ? buildName : "");
    moveBar.progress = endDt > now ? (now - startDt) / (endDt - startDt) : 1;
  }
}
