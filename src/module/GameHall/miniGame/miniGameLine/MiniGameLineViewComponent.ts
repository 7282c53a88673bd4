import { type Edge, MiniGameLineLO } from "@/config/minigame";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { angleTo, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../../common/openScreen";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { LinePointComponent } from "./LinePointComponent";

export type GridPoint = Edge[0];

/** Size of a cell in pixels, and the middle of the ten points in a line. */
const GRID = { cell: 67.5, middle: 4.5 };
/** Seconds for which a line of a hint grows, and a finished figure shines. */
const SECONDS = { growth: 0.6, shine: 0.8 };
/** In effect without a limit. */
const RESTARTS = 300000;
const EDGES_IN_FIRST_HINT = 3;

/** A figure that is drawn in one stroke, each edge once. */
@RefClass
export class MiniGameLineViewComponent extends bind(BaseComponent, {
  layerLine: Node, layerPoint: Node, touchNode: Node, guideLineRoot: Node, tipsSurfaceNode: Node, buttonRestart: GameButton,
  buttonTips: GameButton, levelLabel: GameLabel,
}) {
  linePrefab: Prefab | null = null;
  lineBackgroundPrefab: Prefab | null = null;
  pointPrefab: Prefab | null = null;
  levelId = 0;
  /** The player has touched a point. */
  hasPlayed = false;
  private levelConfig: readonly Edge[] = [];
  private levelOffset = 0;
  private points: LinePointComponent[] = [];
  /** Each point's neighbours along edges that are still to be drawn. */
  private readonly pointsMap = new Map<LinePointComponent, Set<LinePointComponent>>();
  private currentSelectPoint: LinePointComponent | undefined;
  private resetRemainTime = RESTARTS;
  private hasShownTips = false;
  private firstShowTips = true;
  private looseLine: { line: Node; point: Node } | undefined;
  private timer = 0;

  override onEnable(): void {
    const { touchNode, buttonRestart, buttonTips, tipsSurfaceNode } = this.ui;
    touchNode.oneFinger = true;
    this.onPress(buttonRestart, this.restartGame);
    this.onPress(buttonTips, this.requestTips);
    this.listen(tipsSurfaceNode, NodeEvent.TouchEnd, () => this.closeTips());
    this.listen(touchNode, NodeEvent.TouchStart, (touch: TouchEvent) => this.onTouchStart(touch));
    this.listen(touchNode, NodeEvent.TouchMove, (touch: TouchEvent) => this.onTouchMove(touch));
    this.listen(touchNode, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], () => this.onTouchEnd());
    this.listen(GameHallModule.Ins, Event.OnSaveGoatShowTips, () => this.showTips());
  }

  override onDisable(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  initLevel(levelId: number, title?: string): void {
    const { points, mapData } = MiniGameLineLO.get(levelId) ?? {};
    const [offset] = points ?? [];
    this.levelId = levelId;
    this.ui.levelLabel.string = title ? i18n(title) : i18n`第${levelId}关`;
    this.setFigure(mapData ?? [], offset);
  }

  setFigure(edges: readonly Edge[], offset = 0): void {
    TimeMgr.Ins.remove(this.timer);
    this.levelConfig = edges;
    this.levelOffset = offset;
    this.firstShowTips = true;
    this.resetRemainTime = RESTARTS;
    this.buildLevel();
  }

  buildLevel(): void {
    this.hasPlayed = this.hasShownTips = this.ui.buttonRestart.enabled = false;
    this.clearMap();
    const pointsByPlace = new Map<string, LinePointComponent>();
    const pointAt = (place: GridPoint): LinePointComponent => {
      const key = place.join();
      let point = pointsByPlace.get(key);
      if (!point) {
        const node = this.pointPrefab!.instantiate();
        Object.assign(node, this.placeOf(place));
        this.ui.layerPoint.addChild(node);
        point = node.getComponent(LinePointComponent)!;
        pointsByPlace.set(key, point);
        this.points.push(point);
        this.pointsMap.set(point, new Set());
      }
      return point;
    };
    for (const [from, to] of this.levelConfig) {
      const start = pointAt(from);
      const end = pointAt(to);
      this.pointsMap.get(start)!.add(end);
      this.pointsMap.get(end)!.add(start);
      this.setLine(start.node, end.node, this.addLine(this.lineBackgroundPrefab!));
    }
    this.timer = TimeMgr.Ins.callFew(() => GameHallModule.Ins.dispatchEvent(Event.OnLineReady));
  }

  clearMap(): void {
    const { layerLine, layerPoint } = this.ui;
    this.onTouchEnd();
    this.closeTips();
    layerLine.destroyAllChildren();
    layerPoint.destroyAllChildren();
    this.points = [];
    this.pointsMap.clear();
    this.currentSelectPoint = undefined;
  }

  placeOf([x, y]: GridPoint): Point {
    return { x: GRID.cell * (x - GRID.middle + this.levelOffset), y: GRID.cell * (y - GRID.middle + this.levelOffset) };
  }

  private addLine(prefab: Prefab, layer = this.ui.layerLine): Node {
    const line = prefab.instantiate();
    layer.addChild(line);
    return line;
  }

  /** Places a line's node at its first end and points it at the other. */
  setLine(from: Point, to: Point, line: Node): void {
    const height = Math.hypot(to.x - from.x, to.y - from.y);
    Object.assign(line, { x: from.x, y: from.y, height, angle: angleTo(from, to) - 90 });
  }

  setLineAnimation(from: Point, to: Point, line: Node, delay: number, duration: number): void {
    this.setLine(from, to, line);
    const { height } = line;
    line.height = 0;
    tween(line).delay(delay).to(duration, { height }).start();
  }

  // The stroke

  /** Returns the point below the finger, if it can be chosen. */
  private findPoint(touch: TouchEvent, canChoose: (point: LinePointComponent) => boolean): LinePointComponent | undefined {
    const { x, y } = this.ui.touchNode.toLocal(touch.point);
    return this.points.find((point) => Math.hypot(point.node.x - x, point.node.y - y) < point.node.width / 2 && canChoose(point));
  }

  private isNext(point: LinePointComponent): boolean {
    return !!this.currentSelectPoint && this.pointsMap.get(this.currentSelectPoint)!.has(point);
  }

  onTouchStart(touch: TouchEvent): void {
    const point = this.findPoint(touch, (candidate) => !this.currentSelectPoint || this.isNext(candidate));
    if (point) this.addPoint(point);
    else this.drawLooseLine(touch);
  }

  onTouchMove(touch: TouchEvent): void {
    const point = this.findPoint(touch, (candidate) => this.isNext(candidate));
    if (point) this.addPoint(point);
    else this.drawLooseLine(touch);
  }

  onTouchEnd(): void {
    this.looseLine?.line.destroy();
    this.looseLine?.point.destroy();
    this.looseLine = undefined;
  }

  private addPoint(point: LinePointComponent): void {
    const end = this.currentSelectPoint;
    if (end) {
      this.pointsMap.get(end)!.delete(point);
      this.pointsMap.get(point)!.delete(end);
      this.setLine(end.node, point.node, this.addLine(this.linePrefab!));
      end.setWhite();
    }
    this.onTouchEnd();
    this.currentSelectPoint = point;
    point.animateYellow();
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
    this.check();
  }

  /** Draws a line from the stroke's end to the finger. */
  private drawLooseLine(touch: TouchEvent): void {
    const end = this.currentSelectPoint;
    if (!end) return;
    if (!this.looseLine) {
      const point = this.pointPrefab!.instantiate();
      point.getComponent(LinePointComponent)!.forceYellow = true;
      this.looseLine = { line: this.addLine(this.linePrefab!), point };
      this.ui.layerLine.addChild(point);
    }
    const finger = this.ui.touchNode.toLocal(touch.point);
    Object.assign(this.looseLine.point, finger);
    this.setLine(end.node, finger, this.looseLine.line);
  }

  /** Whether the stroke is stuck and no restarts are left. */
  get isLost(): boolean {
    return this.resetRemainTime <= 0 && !!this.currentSelectPoint && !this.pointsMap.get(this.currentSelectPoint)!.size;
  }

  check(): void {
    this.hasPlayed = this.ui.buttonRestart.enabled = true;
    if ([...this.pointsMap.values()].every(({ size }) => !size)) return this.onSuccess();
    if (this.isLost) this.timer = TimeMgr.Ins.callLater(SECONDS.shine, () => this.onFail());
  }

  onSuccess(): void {
    for (const point of this.points) point.animateWhite();
    GameHallModule.Ins.dispatchEvent(Event.OnLineSuccess);
  }

  onFail(): void {
    GameHallModule.Ins.dispatchEvent(Event.OnLineFail);
  }

  restartGame(): void {
    if (this.resetRemainTime <= 0 || !this.hasPlayed) return;
    this.resetRemainTime--;
    this.buildLevel();
  }

  // Hints

  requestTips(): void {
    if (!SDKMgr.Ins.hasAds) return;
    if (this.hasShownTips) this.showTips();
    else openScreen("MiniGameLineTipView");
  }

  /** Draws the solution; the first hint shows only its beginning. */
  showTips(): void {
    const { guideLineRoot, tipsSurfaceNode } = this.ui;
    this.hasShownTips = true;
    guideLineRoot.destroyAllChildren();
    tipsSurfaceNode.active = true;
    const edges = this.firstShowTips ? this.levelConfig.slice(0, EDGES_IN_FIRST_HINT) : this.levelConfig;
    if (this.levelConfig.length > EDGES_IN_FIRST_HINT) this.firstShowTips = false;
    for (const [i, [from, to]] of edges.entries()) {
      const line = this.addLine(this.linePrefab!, guideLineRoot);
      this.setLineAnimation(this.placeOf(from), this.placeOf(to), line, SECONDS.growth * i, SECONDS.growth);
    }
  }

  closeTips(): void {
    this.ui.tipsSurfaceNode.active = false;
    this.ui.guideLineRoot.destroyAllChildren();
  }
}
