import { AvatarLO } from "@/config/hero";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Dance } from "@/rules/activity/skillGames";
import { SummonerUtils } from "../../../summoner/SummonerUtils";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

interface Target {
  /** Its place in the run, from 1. */
  index: number;
  /** The button to tap. */
  type: 1 | 2;
  x: number;
  y: number;
  /** It has been judged. */
  isUse: boolean;
  /** Seconds since it was hit, 0 before. A hit target flies away. */
  flight: number;
  /** Where it was hit. */
  hitX: number;
}

/** A target has to be tapped at `line`. */
const TARGET_X = { start: 420, line: -190, end: -294 };
/** Greatest distance to the line for a perfect hit. For a good one it's twice as much. */
const PERFECT_DISTANCE = 42;
/** Seconds per beat of the music, and between two waves. */
const SECONDS = { beat: 0.5, rest: 2 };
const SPEED = 300;
/** Seconds by which the targets go back after an interruption. */
const COUNT_IN = 3 * SECONDS.beat;
const VERDICTS = {
  perfect: { points: 10, text: "完美！", color: 0xffe28a, flash: "ui_qhbd_perfect" },
  good: { points: 5, text: "不错！", color: 0x9df27a, flash: "ui_qhbd_good" },
  missed: { points: 0, text: "错过了", color: 0xff9c92, flash: "" },
};
type Verdict = (typeof VERDICTS)[keyof typeof VERDICTS];
/** Curve of a hit target, which begins at its own position. */
const FLIGHT = { over: { x: 115, y: 222 }, end: { x: 413, y: 58 } };

/** Targets slide towards a line to the music; the player taps the one that is due. */
@RefClass
export class FlyMoonField extends bind(GameField, {
  layer: Node, figure: RoleSpine, heroDynamicModel: RoleSpine, lb_combo: GameLabel, flash: GameSpine, lb_word: GameLabel,
  btn_1: Node, btn_2: Node, icon_1: GameSprite, icon_2: GameSprite,
}) {
  target: Prefab | null = null;
  /** Number of targets hit. */
  hits = 0;
  /** Number of targets that have come. */
  count = 0;
  private targetPictures: readonly [string, string] = ["", ""];
  private levels: readonly Dance[] = [[4, 4]];
  private waves: Dance = [];
  private targets: Target[] = [];
  private targetTimes: number[] = [];
  private time = 0;
  /** Remaining seconds of the count-in. */
  private countInSeconds = 0;
  private comboNumber = 0;
  /** Index of the last judged target. */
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
  dress(targetPictures: readonly [string, string], levels: readonly Dance[], avatar = 0): void {
    const { icon_1, icon_2, figure, heroDynamicModel } = this.ui;
    this.targetPictures = targetPictures;
    this.levels = levels;
    icon_1.source = targetPictures[0];
    icon_2.source = targetPictures[1];
    const model = AvatarLO.get(avatar)?.model;
    heroDynamicModel.node.active = !!model;
    heroDynamicModel.source = ResPathUtils.getSkeletonPath(model);
    figure.node.x = model ? -heroDynamicModel.node.x : 0;
  }

  private act(action: string): void {
    for (const dancer of [this.ui.figure, this.ui.heroDynamicModel]) dancer.playAction(action);
  }

  protected override reset(): void {
    const { figure, flash, lb_word } = this.ui;
    this.targets = [];
    this.targetTimes = [];
    this.time = this.countInSeconds = 0;
    this.comboNumber = this.curClickIndex = 0;
    this.hits = this.count = 0;
    this.waves = this.levels[Math.floor(Math.random() * this.levels.length)]!;
    let targetTime = SECONDS.rest / 2;
    for (const size of this.waves) {
      for (let i = 0; i < size; i++) this.targetTimes.push(targetTime + i * SECONDS.beat);
      targetTime += (size - 1) * SECONDS.beat + SECONDS.rest;
    }
    figure.source = SummonerUtils.getSummonerSkinPath();
    this.act("daiji");
    flash.node.opacity = 0;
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
    if (!this.countInSeconds) AudioMgr.Ins.pauseBgm();
    for (const target of this.targets) if (!target.isUse) target.x += SPEED * (COUNT_IN - this.countInSeconds);
    this.countInSeconds = COUNT_IN;
  }

  /** Shows the number of beats until the music goes on. */
  private countIn(seconds: number): void {
    const previousSeconds = this.countInSeconds;
    this.countInSeconds = Math.max(previousSeconds - seconds, 0);
    if (!this.countInSeconds) return AudioMgr.Ins.resumeBgm();
    const beat = Math.ceil(this.countInSeconds / SECONDS.beat);
    const isNewBeat = previousSeconds === COUNT_IN || beat < Math.ceil(previousSeconds / SECONDS.beat);
    if (!isNewBeat) return;
    const { lb_word } = this.ui;
    lb_word.node.color = 0xffffff;
    this.pop(lb_word, String(beat));
  }

  override step(seconds: number): void {
    if (this.countInSeconds) this.countIn(seconds);
    else this.time += seconds;
    if (this.targetTimes.length && this.time >= this.targetTimes[0]!) {
      this.targetTimes.shift();
      this.count++;
      const type = Math.random() < 0.5 ? 1 : 2;
      this.targets.push({ index: this.count, type, x: TARGET_X.start, y: 0, isUse: false, flight: 0, hitX: 0 });
    }
    for (const target of this.targets) {
      if (target.flight) this.fly(target, seconds);
      else target.x -= SPEED * seconds;
      if (!target.isUse && TARGET_X.line - target.x > 2 * PERFECT_DISTANCE) this.judge(target, VERDICTS.missed);
    }
    this.targets = this.targets.filter(({ x, flight }) => (flight ? flight < 1 : x > TARGET_X.end));
    if (!this.targetTimes.length && !this.targets.length) this.end();
  }

  private fly(target: Target, seconds: number): void {
    target.flight += seconds;
    const t = Math.min(target.flight, 1);
    const curve = (from: number, over: number, to: number): number =>
      from * (1 - t) ** 3 + 3 * from * t * (1 - t) ** 2 + 3 * over * t * t * (1 - t) + to * t ** 3;
    target.x = curve(target.hitX, FLIGHT.over.x, FLIGHT.end.x);
    target.y = curve(0, FLIGHT.over.y, FLIGHT.end.y);
  }

  /** Judges the next target by the picture that is tapped. */
  tap(type: 1 | 2): void {
    const nextTarget = this.targets.find(({ isUse }) => !isUse);
    if (!this.isPlaying || !nextTarget) return;
    const distance = Math.abs(nextTarget.x - TARGET_X.line);
    if (distance > 2 * PERFECT_DISTANCE) return;
    if (nextTarget.type !== type) this.judge(nextTarget, VERDICTS.missed);
    else this.judge(nextTarget, distance <= PERFECT_DISTANCE ? VERDICTS.perfect : VERDICTS.good);
  }

  private judge(target: Target, verdict: Verdict): void {
    const { points, text, color, flash: animation } = verdict;
    target.isUse = true;
    // A miss breaks the combo, and so does a skipped target.
    const isNext = !this.curClickIndex || target.index === this.curClickIndex + 1;
    this.comboNumber = points && isNext ? this.comboNumber + 1 : 0;
    this.curClickIndex = target.index;
    if (points) {
      this.hits++;
      target.flight = 0.001;
      target.hitX = target.x;
      AudioMgr.Ins.playSound(verdict === VERDICTS.perfect ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
      this.addScore(points);
    }
    const { flash, lb_word } = this.ui;
    flash.node.opacity = animation ? 255 : 0;
    if (animation) flash.restart(animation);
    lb_word.node.color = color;
    this.pop(lb_word, i18n(text));
  }

  protected override draw(): void {
    const { layer, lb_combo } = this.ui;
    lb_combo.string = this.isPlaying && this.comboNumber > 1 ? i18n`${this.comboNumber}连击` : "";
    this.crowd ??= new Crowd(this.target!, layer);
    this.crowd.show(this.targets, (node, { x, y, type, isUse, flight }) => {
      node.setPosition(x, y);
      node.opacity = isUse && !flight ? 90 : 255;
      node.scale = 1 - flight * 0.5;
      node.getComponent(GameSprite)!.source = this.targetPictures[type - 1]!;
    });
  }
}
