import { BaseItem } from "@/component/ui/item/BaseItem";
import { CreepLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import type { StaircaseTowerLO } from "@/config/pve";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { RewardList } from "../common/entites/RewardList";
import { openScreen } from "../common/openScreen";
import { EndlessTowerModule } from "./EndlessTowerModule";
import { FIRST_FLOOR, leftRightConfig } from "./leftRightConfig";

/** Tilt of a floor's number in degrees, by its count of digits. */
const TILTS = [0, 18, 22];

/** A floor: its guardian and chest, or the way past them once it's cleared. */
@RefClass
export class EndlessTowerItemComp extends bind(BaseComponent<{ levelConfig: StaircaseTowerLO }>, {
  iconBg: GameSprite,
  aperture: Node,
  line: GameSprite,
  levelLb: GameLabel,
  bossSpine: RoleSpine,
  rewItemNode: BaseItem,
  rewBg: GameButton,
}) {
  override onEnable(): void {
    this.onPress(this.ui.rewBg, this.preview);
  }

  override setData(data: { levelConfig: StaircaseTowerLO }): void {
    super.setData(data);
    const { id, creep, passReward } = data.levelConfig;
    const { iconBg, aperture, line, levelLb, bossSpine, rewItemNode, rewBg } = this.ui;
    const layout = leftRightConfig[id === 1 ? FIRST_FLOOR : id % 2]!;
    iconBg.source = layout.bg;
    iconBg.node.setPosition(layout.bgPosX, layout.bgPosy);
    const tilt = TILTS[String(id).length - 1] ?? TILTS.at(-1)!;
    levelLb.string = String(id);
    levelLb.node.setPosition(layout.lbX, layout.lbY);
    levelLb.node.angle = id % 2 ? -tilt : tilt;
    line.node.setPosition(layout.linePosX, layout.linePosY);
    line.node.scaleX = layout.lineScaleX;
    line.fillRange = 1;

    const isCleared = id <= EndlessTowerModule.Ins.level;
    this.showCleared(isCleared);
    if (isCleared) return;
    const { heroId = 0 } = CreepLO.get(creep?.[0]?.[0] ?? 0) ?? {};
    const { model = "" } = AvatarLO.get(HeroLO.get(heroId)?.avatarCode ?? 0) ?? {};
    bossSpine.qualityLevel = MODEL_QUALITY.LOW;
    bossSpine.source = ResPathUtils.getSkeletonPath(model);
    bossSpine.playAction(ROLE_ACTION.DJ);
    Object.assign(bossSpine.node, { x: layout.modelX, y: layout.modelY, scaleX: layout.modelScaleX, scaleY: layout.modelScaleY });
    aperture.setPosition(layout.AperturePosX - 5, layout.AperturePosY);
    rewBg.node.setPosition(layout.AperturePosX, layout.AperturePosY);
    const [reward] = passReward;
    rewItemNode.node.active = !!reward;
    if (!reward) return;
    const [type, code, num] = reward;
    rewItemNode.data = { type, code, num };
    rewItemNode.node.setPosition(layout.AperturePosX, layout.AperturePosY + 45);
    tween(rewItemNode.node).by(0.8, { y: 15 }).by(0.8, { y: -15 }).repeat().start();
  }

  /** Called when the floor has just been cleared. */
  passFun(): void {
    this.showCleared(true);
    this.ui.line.fillRange = 0;
    tween(this.ui.line).to(0.5, { fillRange: 1 }).start();
  }

  private showCleared(isCleared: boolean): void {
    const { aperture, line, bossSpine, rewItemNode, rewBg } = this.ui;
    stopTweens(rewItemNode.node);
    stopTweens(line);
    line.node.active = isCleared;
    for (const node of [aperture, bossSpine.node, rewItemNode.node, rewBg.node]) node.active = !isCleared;
  }

  private preview(): void {
    const { id, passReward } = this.data.levelConfig;
    openScreen("CommonRewardPreviewView", { entityList: new RewardList(passReward.flat()), tip: i18n`通关第${id}关时，可获得以下奖励` });
  }
}
