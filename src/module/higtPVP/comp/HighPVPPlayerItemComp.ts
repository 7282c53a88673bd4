import { FrameItemComp } from "@/component/ui/item/FrameItemComp";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { avatarPath } from "@/core/utils/avatarPath";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { NO_CAPTURE, showPlayer } from "../../player/showPlayer";
import { EliminationArenaModule } from "../EliminationArenaModule";
import type { Segment, Slot } from "./bracket";
import { highpvpstage } from "./EliminationArenaEventType";

const PICTURES = "highPVP/new_ui/auto/";
/** Frame and glow for the last players, by how many remain. Group brackets add their own. */
const FINALIST_FRAMES: Readonly<Record<number, { ring: string; light: string }>> = {
  1: { ring: "txk3", light: "zjs" },
  2: { ring: "txk1", light: "jds" },
};
const GROUP_FINALIST_FRAMES: typeof FINALIST_FRAMES = {
  8: { ring: "txk2", light: "bjs" },
  16: { ring: "txk1", light: "jds" },
};

/** A player's badge in a bracket, or an empty place. */
@RefClass
export class HighPVPPlayerItemComp extends bind(ListItemRenderComponent<Slot>, {
  body: Node, icon: GameSprite, frame: FrameItemComp, playerName: GameLabel, nameBg: Node, emptyNode: Node, winNodeImage: GameSprite,
  winNodeSpine: GameSpine,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this, () => {
      const { playerId } = this.data;
      if (playerId) showPlayer(playerId, NO_CAPTURE);
    });
  }

  override setData(slot: Slot): void {
    super.setData(slot);
    const { body, icon, frame, playerName, nameBg, emptyNode, winNodeImage, winNodeSpine } = this.ui;
    const { playerId, posInfo, posNum, nodeScale = 0.9, isGroupView, isStage } = slot;
    const player = playerId ? EliminationArenaModule.Ins.getSchedulePlayerInfoById(playerId) : undefined;
    this.getComponent(GameButton)!.enabled = !!playerId;
    this.node.setPosition(posInfo.x, posInfo.y);
    // Not the button itself, which returns to its full size after a tap.
    body.scale = nodeScale;
    playerName.string = playerId ? (player?.name ?? "") : i18n("虚位以待");
    icon.source = playerId ? avatarPath(player?.avatar) : "";
    emptyNode.active = !playerId;
    const groupFrame = isGroupView ? GROUP_FINALIST_FRAMES[posNum] : undefined;
    const { ring, light } = groupFrame ?? FINALIST_FRAMES[posNum] ?? {};
    frame.code = ring ? 0 : Number(player?.frame) || 0;
    winNodeImage.source = ring ? `${PICTURES}wsdh_img_${ring}` : `${PICTURES}wsdh_img_txk0`;
    winNodeSpine.source = light ? "highPVP/new_ui/spine/ui_wsdh_bs" : "";
    if (light) winNodeSpine.repeat(`ui_wsdh_${light}`);
    UIUtils.setGrey(this.node, isStage === highpvpstage.isLose);
    nameBg.active = isStage !== highpvpstage.isWin;
  }
}

/** A line, stretched between two points. */
@RefClass
export class HighPVPLineSpriteComp extends bind(ListItemRenderComponent<Segment>, { line: GameSprite }) {
  override setData(segment: Segment): void {
    super.setData(segment);
    const { pos1, pos2, lineSource = "wsdh_img_xian1", lineWidth = 8 } = segment;
    const { line } = this.ui;
    line.source = PICTURES + lineSource;
    const length = Math.abs(pos1.x - pos2.x) + Math.abs(pos1.y - pos2.y) + lineWidth;
    const isLevel = pos1.y === pos2.y;
    this.node.setPosition((pos1.x + pos2.x) / 2, (pos1.y + pos2.y) / 2);
    line.node.setSize(isLevel ? length : lineWidth, isLevel ? lineWidth : length);
  }
}
