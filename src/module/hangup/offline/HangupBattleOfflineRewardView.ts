import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { registerGame } from "@/core/view/running";
import { whenWhole } from "@/core/view/whenWhole";
import { ease } from "@/engine/ease";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import type { DealOfflineHangUpR_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { HangupPathUtils } from "../HangupPathUtils";

export interface OfflineReport {
  s2c: Pick<DealOfflineHangUpR_HangUpSystem_S2C, "clientReward" | "sectionId">;
  curSectionID: number;
}

/** Enemies that the runner meets, and the seconds between two of them. */
const CREEPS = 8;
const CREEP_SECONDS = 0.42;
/** Maximum seconds to wait for the pictures of the rewards. */
const MAX_LOADING_SECONDS = 1;
/** Seconds in which the rewards appear. Earlier taps beside them were meant to skip the run, and don't close the panel. */
const APPEARING = 0.3;
/** Seconds between two rewards that fly into the list, and those of a flight. */
const REWARD_GAP = 0.08;
const FLIGHT = 0.35;
const MODELS = ["XG_01", "XG_02"];

/** The stages that the team has cleared while the player was offline, shown as a run, and their rewards. */
@RefClass
export class HangupBattleOfflineRewardView extends bind(BasePanel, {
  lb_level1: GameLabel,
  lb_level2: GameLabel,
  lb_desc2: GameRichText,
  runner: RoleSpine,
  effect2: Node,
  creepLayer: Node,
  poList: Node,
  gp_reward: Node,
  ScrollView_reward: ListView,
  gp_bottom: CommonButtonComponent,
  hurry: Node,
}) {
  static override readonly demo: OfflineReport = {
    s2c: { sectionId: 12, clientReward: { money: [{ type: 1, code: 2, num: 5000 }] } as never },
    curSectionID: 57,
  };
  override skinName = "hangup/prefabs/view/hangupBattleOfflineRewardView";
  override useDefaultAnimation = false;
  /** Whether the panel is visible. The run waits for that. */
  private isSeen = false;
  private timer = 0;
  private creepsMet = 0;

  override addEvents(): void {
    this.onPress(this.ui.gp_bottom, this.clickToClick);
    this.listen(this.ui.hurry, NodeEvent.TouchEnd, this.showRewards);
    this.undo(() => TimeMgr.Ins.remove(this.timer));
    // During the run nothing else opens by itself, as the panel would grow over it.
    this.undo(registerGame(() => this.isSeen && this.ui.hurry.active));
  }

  override appear(): void {
    this.isSeen = true;
  }

  override updateView({ s2c, curSectionID }: OfflineReport): void {
    const { lb_level1, lb_level2, lb_desc2, ScrollView_reward, gp_reward, gp_bottom, runner, effect2, creepLayer, hurry } = this.ui;
    const passed = s2c.sectionId ?? 0;
    lb_level1.string = i18n`第${curSectionID - passed}关`;
    lb_level2.string = i18n`第${curSectionID}关`;
    const progress = `<outline color=black width=2><color=#ffffff>${i18n("闯关进度：")}</c><color=#67ffef>${passed}</color></outline>`;
    lb_desc2.string = progress;
    ScrollView_reward.dataProvider = EntityDataParser.Ins.getRewardFromSClientReward(s2c.clientReward).rewardList.entites.getArray();
    gp_reward.active = gp_bottom.node.active = effect2.active = false;
    hurry.active = true;
    this.isClickMaskerToClose = false;
    creepLayer.destroyAllChildren();
    runner.playAction("paobu");
    this.creepsMet = 0;
    this.updateProcress(0);
    TimeMgr.Ins.remove(this.timer);
    this.timer = TimeMgr.Ins.callInterval(CREEP_SECONDS, () => this.createCreep());
  }

  /** Sends the next enemy, who is knocked away. The rewards follow the last one, or a tap. */
  private createCreep(): void {
    if (!this.isSeen) return;
    if (this.creepsMet >= CREEPS) return this.showRewards();
    const { creepLayer, runner, hurry } = this.ui;
    const model = MODELS[this.creepsMet % MODELS.length]!;
    this.creepsMet++;
    const metSoFar = this.creepsMet;
    const node = new Node("creep");
    creepLayer.addChild(node);
    const creep = node.addComponent(RoleSpine);
    Object.assign(creep, { source: ResPathUtils.getSkeletonPath(model), scale: 0.55, isFlipX: true });
    creep.playAction("daiji");
    node.x = 380;
    tween(node)
      .to(0.45, { x: 10 })
      .call(() => {
        // The last enemy comes when the run is over.
        runner.playOnceAction("gongji", () => runner.playAction(hurry.active ? "paobu" : "shengli"), false, 3);
        if (hurry.active) this.updateProcress(metSoFar);
      })
      .to(0.5, { x: 420, y: 260, angle: -540 }, { ease: ease.outQuad })
      .call(() => node.destroy())
      .start();
  }

  private updateProcress(creepsMet: number): void {
    const dots = this.ui.poList.children;
    const litDots = Math.ceil((creepsMet / CREEPS) * dots.length);
    dots.forEach((dot, i) => {
      dot.getComponent(GameSprite)!.source = HangupPathUtils.getPath(`new_ui/lixianshouyi_img_dian${i < litDots ? 2 : 1}`);
    });
  }

  private showRewards(): void {
    TimeMgr.Ins.remove(this.timer);
    const { gp_reward, gp_bottom, runner, effect2, hurry } = this.ui;
    hurry.active = false;
    runner.playAction("shengli");
    this.updateProcress(CREEPS);
    const nodes = [gp_reward, gp_bottom.node, effect2];
    for (const node of nodes) {
      stopTweens(node);
      Object.assign(node, { active: true, opacity: 0 });
    }
    const reveal = (): void => {
      for (const node of nodes) tween(node).to(APPEARING, { opacity: 255 }).start();
      this.throwRewards();
      this.after(APPEARING, () => (this.isClickMaskerToClose = true));
    };
    this.undo(whenWhole(nodes, reveal, MAX_LOADING_SECONDS));
  }

  /** Lets the rewards fly from the runner to their places, one after another. */
  private throwRewards(): void {
    const { ScrollView_reward: { content }, runner } = this.ui;
    content.updateLayout();
    const start = content.node.toLocal(runner.node.toWorld(runner.getHitPosition()));
    content.node.children.forEach((item, i) => {
      const { x, y } = item;
      stopTweens(item);
      // A second tap on the runner isn't meant for them.
      Object.assign(item, { ...start, opacity: 0, ignoresTouches: true });
      const land = (): void => void (item.ignoresTouches = false);
      tween(item).delay(i * REWARD_GAP).set({ opacity: 255 }).to(FLIGHT, { x, y }, { ease: ease.outQuad }).call(land).start();
    });
  }

  private clickToClick(): void {
    const isLeaving = this.root.x > 0;
    if (isLeaving) return;
    tween(this.root)
      .by(0.6, { x: 720 }, { ease: ease.inCirc })
      .call(() => this.close(true))
      .start();
  }
}
