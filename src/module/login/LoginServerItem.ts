import { ListEvent } from "@/component/ui/list/ListEvent";
import { type IServerData, ServerHealth } from "@/core/agent/ServerData";
import { avatarPath } from "@/core/utils/avatarPath";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { chooseServer } from "./chooseServer";
import { serverDot, serverLanguages, serverText } from "./serverText";

export interface ServerItemData {
  info: IServerData;
  /** Whether the group's name is shown too. */
  showServer: boolean;
  isSelect: boolean;
}

const elements = {
  img_bg: GameSprite,
  img_status: GameSprite,
  img_flag: Node,
  lb_serverName: GameLabel,
  lb_serverLan: GameLabel,
  lb_status: GameLabel,
  playerHeadNode: Node,
  playerAvatar: GameSprite,
  playerFightCap: GameLabel,
  lb_roleName: GameLabel,
};

/** A server in the picker. */
@RefClass
export class LoginServerItem extends bind(BaseComponent<ServerItemData>, elements) {
  /** Texts and colours by `ServerHealth`. */
  static readonly SERVER_FLAG_NAME: Readonly<Record<number, string>> = { 1: "爆满", 2: "流畅", 3: "新服", 4: "维护", 6: "爆满" };
  static readonly SERVER_FLAG_COLOR: Readonly<Record<number, string>> = {
    1: "#ec7251",
    2: "#44ec71",
    3: "#44ec71",
    4: "#7f7f7f",
    6: "#ec7251",
  };

  index = 0;

  override onEnable(): void {
    this.onPress(this, this.onTap);
  }

  override setData({ info, showServer, isSelect }: ServerItemData): void {
    const { ui } = this;
    const { SERVER_FLAG_NAME, SERVER_FLAG_COLOR } = LoginServerItem;
    const { s_healthStatus: status, playerList: role } = info;
    ui.img_bg.source = `resources/new_ui/common/common_frame/common_img_denglukuang${isSelect ? "02" : "01"}`;
    ui.img_status.source = serverDot(info);
    ui.img_flag.active = status === ServerHealth.New;
    ui.lb_status.string = i18n(SERVER_FLAG_NAME[status] ?? "");
    ui.lb_status.node.color = parseColor(SERVER_FLAG_COLOR[status] ?? "#ffffff");
    ui.lb_serverName.string = serverText(info, showServer ? "" : undefined);
    ui.lb_serverLan.string = serverLanguages(info);
    ui.lb_serverName.node.width = role ? 212 : 410;
    ui.playerHeadNode.active = !!role;
    if (!role) return;
    ui.playerFightCap.string = powerText(role.power);
    ui.lb_roleName.string = role.name;
    ui.playerAvatar.source = avatarPath(role.head);
  }

  private onTap(): void {
    const { info, isSelect } = this.data;
    if (info.playerList && !isSelect) this.node.emit(ListEvent.ListItemTouched, this.index, true);
    chooseServer(info);
  }
}
