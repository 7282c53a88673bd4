import { EffectPool } from "@/component/effects/EffectPool";
import { ListView } from "@/component/ui/list/ListView";
import type { Point } from "@/engine/geometry";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { SpineAsset } from "@/extension/resources/parsers/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import { Act362RatType as Kind, COVERED, HOLES, isEmpty, specialOf } from "@/rules/activity/moles";
import type { ActView362 } from "./ActView362";
import { ActView362Item, type Hole, type Life, type Rats } from "./ActView362Item";
import { AnimType, Direction, type Field, type HoleAction, type LENGTHS, MoleQueue } from "./MoleQueue";

/** Animations of a row or column that falls at once. */
const CHAINS: Readonly<Record<Direction, string>> = {
  [Direction.Row]: "ui_dadishu_cdcf3", [Direction.Col]: "ui_dadishu_cdcf2", [Direction.RowAndCol]: "ui_dadishu_cdcf",
};
/** Seconds from the burst of light until the queen or king appears. */
const BURST_SECONDS = 0.4;

/** What an edition of the game looks like. */
export interface BoardLook {
  rats: Rats;
  /** Animation of the strike. */
  swing: string;
  /** Whether a queen or king appears in a burst of light. */
  hasBurst: boolean;
  lengths?: typeof LENGTHS;
}

/** The holes with their moles, the queen or king above them, and what strikes do to them. */
@RefClass
export class MoleBoard extends bind(BaseComponent, {
  holes: ListView, special: ActView362Item, appearance: EffectPool, hits: EffectPool, chains: EffectPool,
}) implements Field {
  private page!: ActView362;
  private queue!: MoleQueue;
  private hasJustOpened = false;

  begin(page: ActView362): void {
    const { rats, lengths } = page.look;
    this.page = page;
    this.hasJustOpened = true;
    this.queue = new MoleQueue(this, lengths);
    // Preloaded so that moles appear without delay.
    ResourceManager.sInstance.preload(Object.values(rats.models), SpineAsset);
    UpdateMgr.Ins.addUpdateHandler(this.queue);
  }

  end(): void {
    const { appearance, hits, chains } = this.ui;
    UpdateMgr.Ins.removeUpdateHandler(this.queue);
    this.queue.clear();
    this.unscheduleAllCallbacks();
    for (const pool of [appearance, hits, chains]) pool.clear();
  }

  get isPlaying(): boolean {
    return !this.queue.isEmpty;
  }

  play(actions: readonly HoleAction[], speed: number): void {
    for (const action of actions) this.queue.add(action, speed);
  }

  draw(): void {
    const replaysFall = this.hasJustOpened;
    this.hasJustOpened = false;
    this.ui.holes.dataProvider = Array.from({ length: HOLES }, (_, i) => ({ ...this.holeAt(i + 1), replaysFall }));
    this.showSpecial();
  }

  private holeAt(hole: number): Hole {
    const { config, data, look } = this.page;
    const isCovered = COVERED.includes(hole) && specialOf(config, data) > 0;
    return { rats: look.rats, ratType: Kind.Normal, showRat: !isCovered && !isEmpty(data, hole), isCovered };
  }

  private showSpecial(): void {
    const { special } = this.ui;
    const { config, data, look } = this.page;
    const ratType = specialOf(config, data);
    special.node.active = !!ratType;
    if (ratType) special.data = { rats: look.rats, ratType, showRat: true, life: this.lifeOf(ratType) };
  }

  private lifeOf(kind: Kind): Life {
    const { config, data } = this.page;
    const { need_num_q, need_num_k } = config.t_const;
    const total = kind === Kind.Queen ? need_num_q : need_num_k;
    return { remaining: total - data.specialNum, total };
  }

  // Called by the queue

  show(phase: AnimType, action: HoleAction, scale: number): void {
    const item = this.itemOf(action);
    const { hits } = this.ui;
    switch (phase) {
      case AnimType.Attact: return hits.play(this.placeOf(action, hits), this.page.look.swing, scale);
      case AnimType.Special: return undefined;
      case AnimType.Hit: return this.takeHit(action, item, scale);
      case AnimType.Down: return item.doDownAnim(scale);
      case AnimType.Reward: return this.page.flyRewards(action.rewards ?? [], item.node, scale);
      case AnimType.Up: return this.comeUp(action, item, scale);
    }
  }

  private takeHit({ isSpecial }: HoleAction, item: ActView362Item, scale: number): void {
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    if (isSpecial) this.showLife();
    item.doHitAnim(scale);
  }

  private comeUp(action: HoleAction, item: ActView362Item, scale: number): void {
    const { appearance } = this.ui;
    const appear = (): void => {
      this.refresh(action);
      item.doUpAnim(scale);
    };
    if (!action.isSpecial || !this.page.look.hasBurst) return appear();
    appearance.play(this.placeOf(action, appearance), "ui_dadishu_cx", scale);
    this.scheduleOnce(appear, BURST_SECONDS / scale);
  }

  showChain(hole: number, direction: Direction, scale: number): void {
    this.ui.chains.play(this.placeOf({ hole }, this.ui.chains), CHAINS[direction], scale);
  }

  showLife(): void {
    const { special } = this.ui;
    const { remaining, total } = this.lifeOf(special.data.ratType);
    // specialNum is 0 again after the last strike.
    const isBeaten = !this.page.data.specialNum;
    special.showLife({ remaining: isBeaten ? 0 : remaining, total });
  }

  refresh({ hole, isSpecial }: Pick<HoleAction, "hole" | "isSpecial">): void {
    if (isSpecial) this.showSpecial();
    for (const changedHole of isSpecial ? COVERED : [hole]) this.ui.holes.updateOneItem(changedHole - 1, this.holeAt(changedHole));
  }

  /** Returns a hole's position within an effect's layer. */
  private placeOf({ hole, isSpecial }: Pick<HoleAction, "hole" | "isSpecial">, { node: layer }: EffectPool): Point {
    const node = isSpecial ? this.ui.special.node : this.ui.holes.getItemNodeByIndex(hole - 1)!;
    return layer.toLocal(node.toWorld());
  }

  private itemOf({ hole, isSpecial }: HoleAction): ActView362Item {
    return isSpecial ? this.ui.special : this.ui.holes.getItemCompByIndex<ActView362Item>(hole - 1)!;
  }
}
