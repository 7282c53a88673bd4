import type { ListView } from "@/component/ui/list/ListView";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { avatarPath } from "@/core/utils/avatarPath";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { BattleUtils } from "../utils/BattleUtils";
import type { BattleTeamData } from "../vos/BattleTeamData";

/** One side of a battle: its leader, its power, and its total life. */
@RefClass
export class BattlePlayerAvatar extends BaseComponent<BattleTeamData | undefined> {
  PlayerName: GameLabel | null = null;
  PlayerIcon: GameSprite | null = null;
  /** Its width shows the life that is left. */
  hpBarMask: Node | null = null;
  curHpNum: GameLabel | null = null;
  fightNum: GameLabel | null = null;
  fightBg: GameSprite | null = null;
  fightFlag: GameSprite | null = null;
  teamNode: ListView | null = null;
  private isStarted = false;
  private fullWidth = 0;

  override onEnable(): void {
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PushAvatarPPush, this.onAvatarGone);
  }

  override start(): void {
    this.isStarted = true;
    this.draw();
  }

  override setData(data: BattleTeamData | undefined): void {
    super.setData(data);
    this.draw();
  }

  /** Does nothing, as new data replaces all that is shown. */
  reset(): void {}

  private draw(): void {
    const { data, PlayerName, PlayerIcon, hpBarMask, curHpNum, fightNum, fightBg, fightFlag, teamNode } = this;
    if (!data || !this.isStarted) return;
    const { name, avatar, sumHp, sumMaxHp, fightCap, camp, menberList } = data;
    if (PlayerIcon) PlayerIcon.source = avatarPath(avatar);
    if (PlayerName) PlayerName.string = name;
    if (hpBarMask) {
      this.fullWidth ||= hpBarMask.width;
      hpBarMask.width = sumMaxHp > 0 ? (this.fullWidth * Math.min(Math.max(sumHp, 0), sumMaxHp)) / sumMaxHp : 0;
    }
    if (curHpNum) curHpNum.string = BattleUtils.dealNumDisplay(sumHp);
    if (fightBg) fightBg.node.active = fightCap > 0;
    if (fightNum) fightNum.string = fightCap > 0 ? powerText(fightCap) : "";
    const flag = camp === Side.EBattleSideAttack ? "pata_img_qizihong" : "pata_img_qizilan";
    if (fightFlag) fightFlag.source = `champion/ui/fight/${flag}`;
    if (teamNode && teamNode.dataProvider !== menberList) teamNode.dataProvider = menberList;
  }

  /** Called when the server has removed the player's own picture. */
  private onAvatarGone(): void {
    const { data } = this;
    if (!data || data.playerId !== PlayerModule.Ins.playerId) return;
    data.avatar = avatarPath();
    this.draw();
  }
}
