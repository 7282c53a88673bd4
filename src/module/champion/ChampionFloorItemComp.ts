import type { ChampionLO } from "@/config/arena";
import { CreepLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Point } from "@/engine/geometry";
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
import { ChampionModule } from "./ChampionModule";

export interface FloorEntry {
  /** Undefined for the ground. */
  cfg?: ChampionLO;
  /** The roof with the box, above that floor. */
  isTop?: boolean;
}

const FIGURE = { x: 170, y: -86, scale: 0.62 };
const COLORS = { waiting: 0xffffff, passed: 0x8a8a9a };

/** Returns a place on a floor, from its middle. The guardian and the player stand on opposite sides. */
export function placeOn(floor: number, { isGuardian = false } = {}): Point {
  const isOddFloor = floor % 2 === 1;
  const isOnRight = isGuardian ? isOddFloor : !isOddFloor;
  return { x: isOnRight ? FIGURE.x : -FIGURE.x, y: FIGURE.y };
}

/** A part of a tower: a floor with its guardian, the roof or the ground. */
@RefClass
export class ChampionFloorItemComp extends bind(BaseComponent<FloorEntry>, {
  topFloor: Node,
  rewardBox: GameButton,
  rewardBoxImg: GameSprite,
  boxEffect1: Node,
  boxEffect2: Node,
  bottomFloor: Node,
  floorIcon: GameSprite,
  modelNode: RoleSpine,
  titleBg: GameSprite,
  titleName: GameLabel,
  fightNum: GameLabel,
  previewBtn: GameButton,
  passGp: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.rewardBox, this._onClickBox);
    this.onPress(this.ui.previewBtn, () => openScreen("ChampionPassInfoView", { floor: this.data.cfg! }));
  }

  override setData(data: FloorEntry): void {
    super.setData(data);
    const { ui } = this;
    const { cfg, isTop = false } = data;
    ui.topFloor.active = isTop;
    ui.bottomFloor.active = !cfg;
    for (const { node } of [ui.floorIcon, ui.modelNode, ui.previewBtn]) node.active = !!cfg && !isTop;
    ui.titleBg.node.active = !!cfg && !isTop;
    ui.passGp.active = false;
    if (isTop) this.showBox(cfg!.id);
    else if (cfg) this.showFloor(cfg);
  }

  private showBox(floor: number): void {
    const { rewardBox, rewardBoxImg, boxEffect1, boxEffect2 } = this.ui;
    const canClaim = ChampionModule.Ins.checkCurLayerCanGet();
    const isClaimed = ChampionModule.Ins.isRewardReveiced(floor);
    boxEffect1.active = canClaim;
    boxEffect2.active = !isClaimed;
    rewardBoxImg.source = `resources/new_ui/common/common/common_icon_pwsbx${isClaimed ? "dk" : ""}5`;
    const { node } = rewardBox;
    stopTweens(node);
    node.y = boxEffect1.y;
    if (canClaim) tween(node).by(0.6, { y: 10 }).by(0.6, { y: -10 }).repeat().start();
  }

  private showFloor({ id, name, fightCapacity, creep1 }: ChampionLO): void {
    const { floorIcon, modelNode, titleBg, titleName, fightNum, previewBtn, passGp } = this.ui;
    const isPassed = ChampionModule.Ins.floor > id;
    const images = isPassed ? ["pt_img_yitonguan1", "pt_img_yitonguan2"] : ["pt_img_weitongguan", "pt_img_weitongguan2"];
    floorIcon.source = `champion/new_ui/mainView/${images[id % 2]}`;
    titleBg.source = `resources/new_ui/common/${isPassed ? "btn/common_bth_anhuidi" : "frame/well"}`;
    titleName.string = name;
    fightNum.string = powerText(fightCapacity);
    fightNum.node.color = isPassed ? 0xdddddd : 0xffe747;
    previewBtn.node.color = isPassed ? COLORS.passed : COLORS.waiting;
    passGp.active = isPassed;
    modelNode.node.active = !isPassed;
    if (isPassed) return;
    const { heroId = 0 } = CreepLO.get(creep1?.[0] ?? 0) ?? {};
    const { model = "" } = AvatarLO.get(HeroLO.get(heroId)?.avatarCode ?? 0) ?? {};
    modelNode.qualityLevel = MODEL_QUALITY.LOW;
    modelNode.source = ResPathUtils.getSkeletonPath(model);
    modelNode.playAction(ROLE_ACTION.DJ);
    const place = placeOn(id, { isGuardian: true });
    Object.assign(modelNode.node, place, { scaleX: place.x > 0 ? -FIGURE.scale : FIGURE.scale, scaleY: FIGURE.scale });
  }

  private _onClickBox(): void {
    const { id, achievementReward } = this.data.cfg!;
    if (ChampionModule.Ins.checkCurLayerCanGet()) ChampionModule.Ins.claimBox();
    else if (ChampionModule.Ins.isRewardReveiced(id)) PopMgr.Ins.addMidMsg(i18n("已领取"));
    else openScreen("CommonRewardPreviewView", { entityList: new RewardList(achievementReward.flat()) });
  }
}
