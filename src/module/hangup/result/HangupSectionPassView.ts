import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { idleTables } from "@/rules/idleTables";
import { HeroDataLoader } from "../../hero/HeroEntity";
import { HeroModule } from "../../hero/HeroModule";
import { HangUpModule } from "../HangUpModule";
import { Closing } from "../../common/Closing";

interface Passed {
  sectionID: number;
  /** By default the type of the idle stages. */
  battleType?: BattleType;
  /** The heroes who have won; by default the main team. */
  team?: readonly Hero[];
  cb?: () => void;
}

const SECONDS = { untilStamp: 0.5, nextJump: 1.6 };

/** Shown after a passed chapter: its picture with the cheering team. Closing it leads on to the next chapter. */
@RefClass
export class HangupSectionPassView extends bind(BasePanel, {
  img_sp: GameSprite,
  dogs: Node,
  lb_stamp: GameLabel,
  lb_tip: GameLabel,
  lb_title: GameLabel,
  lb_cd: GameLabel,
}) {
  static override readonly demo: Passed = { sectionID: 10 };
  override skinName = "hangup/prefabs/view/hangup_section_pass_view";
  override isBlockInputEvents = false;
  override tapDelaySeconds = 0.5;
  private readonly closing = new Closing(this, () => this.ui.lb_cd);
  private cb: (() => void) | undefined;

  override initRunData({ sectionID, battleType, team: winners = HeroModule.Ins.getOnPosHerosInfo(), cb }: Passed): void {
    const { Chapter, Section } = idleTables(battleType);
    const { img_sp, dogs, lb_stamp, lb_tip, lb_title } = this.ui;
    const chapter = Chapter.get(Section.get(sectionID)?.chapterID ?? 0);
    this.cb = cb;
    lb_tip.string = chapter?.desc ?? "";
    lb_title.string = chapter?.name ?? "";
    img_sp.source = chapter?.img ? ResPathUtils.getShuzhiPath(chapter.img) : "";
    const team = [...winners].sort((a, b) => (b.fightCap ?? 0) - (a.fightCap ?? 0));
    const models = dogs.getComponentsInChildren(HeroDynamicModel).reverse();
    models.forEach((model, i) => (model.model = team[i] && HeroDataLoader.of(team[i]).model));
    // A team of two is moved to the middle.
    dogs.x = team.length === 2 ? -90 : 0;
    this.every(SECONDS.nextJump, () => models.forEach((model) => model.cheer()));
    Object.assign(lb_stamp.node, { opacity: 0, scale: 3 });
    this.closing.start(10);
  }

  override appear(): void {
    tween(this.ui.lb_stamp.node).delay(SECONDS.untilStamp).to(0.2, { opacity: 255, scaleX: 1, scaleY: 1 }, { ease: ease.outCubic }).start();
  }

  override onClose(): void {
    const { cb } = this;
    this.cb = undefined;
    this.closing.stop();
    // If the player is leaving the game, nothing follows.
    if (HangUpModule.Ins.challengeInfo) cb?.();
  }
}
