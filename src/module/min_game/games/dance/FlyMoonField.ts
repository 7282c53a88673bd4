import { AvatarLO } from "@/config/hero";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Dance } from "@/rules/activity/skillGames";
import { SummonerUtils } from "../../../summoner/SummonerUtils";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

interface Target {
  index: number;
  type: 1 | 2;
  x: number;
  y: number;
  /** It has been judged. */
  isUse: boolean;
  /** Seconds since it was hit; a hit target flies away. */
  flight: number;
  from: number;
}

const TARGET_X = { judged: -190, start: 420, gone: -294 };
const PERFECT_MISS = 42;
/** Seconds per beat of the music, and between two waves. */
const SECONDS = { beat: 0.5, rest: 2 };
const SPEED = 300;
/** Seconds by which the targets go back after an interruption. */
const COUNT_IN = 3 * SECONDS.beat;
const POINTS = { perfect: 10, good: 5 };
/** Curve of a hit target, which begins at its own position. */
const FLIGHT = { over: { x: 115, y: 222 }, end: { x: 413, y: 58 } };

/** Targets slide towards a line to the music; the player taps the one that is due. */
@RefClass
export class FlyMoonField extends bind(GameField, {
  layer: Node, figure: RoleSpine, heroDynamicModel: RoleSpine, lb_combo: GameLabel, lb_word: GameLabel, btn_1: Node, btn_2: Node,
  icon_1: GameSprite, icon_2: GameSprite,
}) {
  target: Prefab | null = null;
  /** Number of targets hit, and of all targets. */
  hits = 0;
  count = 0;
  private art = ["", ""];
  private levels: readonly Dance[] = [[4, 4]];
  private waves: Dance = [];
  private targets: Target[] = [];
  private targetTimes: number[] = [];
  private time = 0;
  /** Remaining seconds of the count-in. */
  private lead = 0;
  private comboNumber = 0;
  private curClickIndex = 0;
  private crowd: Crowd | undefined;

  override onEnable(): void {
    for (const [i, button] of [this.ui.btn_1, this.ui.btn_2].entries()) {
      this.listen(button, NodeEvent.TouchStart, () => this.tap((i + 1) as 1 | 2));
    }
  }

  override onDisable(): void {
    if (this.isPlaying) AudioMgr.Ins.stopBgm(true);
  }

  /** Sets the pictures of the targets. If the event names a hero, it dances along. */
  dress(one: string, other: string, levels: readonly Dance[], avatar = 0): void {
    const { icon_1, icon_2, figure, heroDynamicModel } = this.ui;
    this.art = [one, other];
    this.levels = levels;
    [icon_1.source, icon_2.source] = [one, other];
    const model = AvatarLO.get(avatar)?.model;
    heroDynamicModel.node.active = !!model;
    heroDynamicModel.source = ResPathUtils.getSkeletonPath(model);
    figure.node.x = model ? -heroDynamicModel.node.x : 0;
  }

  private act(action: string): void {
    for (const dancer of [this.ui.figure, this.ui.heroDynamicModel]) dancer.playAction(action);
  }

  protected override reset(): void {
    const { figure, lb_word } = this.ui;
    Object.assign(this, { targets: [], time: 0, lead: 0, comboNumber: 0, curClickIndex: 0, hits: 0, count: 0 });
    this.waves = this.levels[Math.floor(Math.random() * this.levels.length)]!;
    let at = SECONDS.rest / 2;
    this.targetTimes = this.waves.flatMap((size) => {
      const beats = Array.from({ length: size }, (_, i) => at + i * SECONDS.beat);
      at += size * SECONDS.beat + SECONDS.rest - SECONDS.beat;
      return beats;
    });
    figure.source = SummonerUtils.getSummonerSkinPath();
    this.act("daiji");
    this.pop(lb_word);
  }

  override startGame(): void {
    super.startGame();
    this.act("shengli");
    AudioMgr.Ins.playBgm(AudioConfig.DanceBgm);
  }

  override pauseGame(): void {
    super.pauseGame();
    this.draw();
    this.act("daiji");
    AudioMgr.Ins.stopBgm(true);
  }

  override update(seconds: number): void {
    // At first the previous screen may still cover the game.
    if (this.isPlaying && this.time && this.isCovered()) this.interrupt();
    super.update(seconds);
  }

  /** Moves the coming targets back by some beats, and pauses the music until they return. */
  private interrupt(): void {
    if (!this.lead) AudioMgr.Ins.pauseBgm();
    for (const one of this.targets) if (!one.isUse) one.x += SPEED * (COUNT_IN - this.lead);
    this.lead = COUNT_IN;
  }

  private countIn(seconds: number): void {
    const { lead, ui: { lb_word } } = this;
    this.lead = Math.max(lead - seconds, 0);
    const beat = Math.ceil(this.lead / SECONDS.beat);
    if (!this.lead) AudioMgr.Ins.resumeBgm();
    else if (lead === COUNT_IN || beat < Math.ceil(lead / SECONDS.beat)) {
      lb_word.node.color = 0xffffff;
      this.pop(lb_word, String(beat));
    }
  }

  override step(seconds: number): void {
    if (this.lead) this.countIn(seconds);
    else this.time += seconds;
    if (this.targetTimes.length && this.time >= this.targetTimes[0]!) {
      this.targetTimes.shift();
      this.count++;
      const type = Math.random() < 0.5 ? 1 : 2;
      this.targets.push({ index: this.count, type, x: TARGET_X.start, y: 0, isUse: false, flight: 0, from: 0 });
    }
    for (const one of this.targets) {
      if (one.flight) this.fly(one, seconds);
      else one.x -= SPEED * seconds;
      if (!one.isUse && TARGET_X.judged - one.x > 2 * PERFECT_MISS) this.judge(one, 0);
    }
    this.targets = this.targets.filter(({ x, flight }) => (flight ? flight < 1 : x > TARGET_X.gone));
    if (!this.targetTimes.length && !this.targets.length) this.end();
  }

  private fly(one: Target, seconds: number): void {
    one.flight += seconds;
    const t = Math.min(one.flight, 1);
    const curve = (from: number, over: number, to: number): number =>
      from * (1 - t) ** 3 + 3 * from * t * (1 - t) ** 2 + 3 * over * t * t * (1 - t) + to * t ** 3;
    one.x = curve(one.from, FLIGHT.over.x, FLIGHT.end.x);
    one.y = curve(0, FLIGHT.over.y, FLIGHT.end.y);
  }

  /** Judges the next target by the picture that is tapped. */
  tap(type: 1 | 2): void {
    const next = this.targets.find((one) => !one.isUse);
    if (!this.isPlaying || !next) return;
    const miss = Math.abs(next.x - TARGET_X.judged);
    if (miss > 2 * PERFECT_MISS) return;
    this.judge(next, next.type !== type ? 0 : miss <= PERFECT_MISS ? POINTS.perfect : POINTS.good);
  }

  private judge(one: Target, points: number): void {
    one.isUse = true;
    // A miss breaks the combo, and so does a skipped target.
    const isNext = !this.curClickIndex || one.index === this.curClickIndex + 1;
    this.comboNumber = points && isNext ? this.comboNumber + 1 : 0;
    this.curClickIndex = one.index;
    if (points) {
      this.hits++;
      Object.assign(one, { flight: 0.001, from: one.x });
      AudioMgr.Ins.playSound(points === POINTS.perfect ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
      this.addScore(points);
    }
    const [text, color] = points === POINTS.perfect ? ["完美！", 0xffe28a] : points ? ["不错！", 0x9df27a] : ["错过了", 0xff9c92];
    const { lb_word } = this.ui;
    lb_word.node.color = color as number;
    this.pop(lb_word, i18n(text as string));
  }

  protected override draw(): void {
    const { layer, lb_combo } = this.ui;
    lb_combo.string = this.isPlaying && this.comboNumber > 1 ? i18n`${this.comboNumber}连击` : "";
    this.crowd ??= new Crowd(this.target!, layer);
    this.crowd.show(this.targets, (node, { x, y, type, isUse, flight }) => {
      node.setPosition(x, y);
      node.opacity = isUse && !flight ? 90 : 255;
      node.scale = 1 - flight * 0.5;
      node.getComponent(GameSprite)!.source = this.art[type - 1]!;
    });
  }
}
