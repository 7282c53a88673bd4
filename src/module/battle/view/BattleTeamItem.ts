import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { PlayerHeadDataComponent } from "@/module/player/PlayerHeadDataComponent";
import type { MemberInfo_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";

/** A player of a team whose members fight one after the other; grey once defeated. */
@RefClass
export class BattleTeamItem extends bind(BaseComponent<MemberInfo_BattleDef_S2C>, { playerHead: PlayerHeadDataComponent }) {
  override setData(member: MemberInfo_BattleDef_S2C): void {
    super.setData(member);
    this.ui.playerHead.setData({ baseInfo: member.info });
    UIUtils.setGrey(this.node, !!member.isDead);
  }
}
