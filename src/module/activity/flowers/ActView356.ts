import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { boardOf, darkCells, flowers, type FlowersData, type Line, linesOf, Operation } from "@/rules/activity/flowers";
import { multiply } from "@/rules/costs";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { rewardPorts } from "../../common/entites/EntityDataParser";
import { RewardList } from "../../common/entites/RewardList";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import { Ladder } from "../Ladder";
import { TriesBar } from "../TriesBar";
import type { ActView356Item, BoardCell } from "./ActView356Item";
import { DogMotion, lookOf } from "./looks";

const TEN = 10;
const SECONDS = { nextCell: 0.15, sweep: 0.7, run: 0.8, newBoard: 0.5 };
/** Columns for which the board's frame has room, with the rim. */
const COLUMNS = 7;
/** Height of the dog's hops. */
const HOP = 26;

/** Splits a stroke's rewards into those of the cells and the prizes of completed lines. */
export function splitRewards(
  loaders: Iterable<IEntityDataLoader>, prizes: readonly Triple[],
): { cellRewards: RewardList; linePrizes: RewardList } {
  const remainingPrizes = prizes.map((prize) => prize.join("_"));
  const cellRewards = new RewardList();
  const linePrizes = new RewardList();
  for (const loader of loaders) {
    const i = remainingPrizes.indexOf([loader.type, loader.code, loader.num].join("_"));
    if (i < 0) {
      cellRewards.addEntity(loader);
    } else {
      remainingPrizes.splice(i, 1);
      linePrizes.addEntity(loader);
    }
  }
  return { cellRewards, linePrizes };
}

/** A board of cells to turn up. A dog runs along each line that's full, to the prize at its end. */
@RefClass
export class ActView356 extends bind(ActivityBaseView<typeof flowers>, {
  img_ground: GameSprite, img_viewBg: GameSprite, figure: GameSpine, cells: ListView, fx: Node, field: Node, runner: GameSpine,
  flyer: GameSpine, landing: GameSpine, sweep: Node, progress: Ladder, strokes: TriesBar, btn_reset: CommonButtonComponent,
}) {
  /** Called when the pop-up with the cells' rewards has closed. */
  private onSeen = (): void => {};

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.onPress(ui.btn_reset, () => this.operate({ id: Operation.Reset }, (reward) => this.switchBoard(reward)));
    this.listen(CommonModule.Ins, CommonModuleEventType.CloseCommonRewardView, () => {
      const { onSeen } = this;
      this.onSeen = () => {};
      onSeen();
    });
    this.undo(() => this.stop());
  }

  private get look() {
    return lookOf(this.code);
  }

  private cellsOf(turned: readonly number[]): BoardCell[] {
    const { look } = this;
    return boardOf(this.config, turned).map((cell) => ({ ...cell, look }));
  }

  override draw(): void {
    const { ui, look, config, data } = this;
    const { side, cost, costOfTen } = config;
    this.stop();
    const { source, action } = look.figure;
    ui.img_ground.source = look.background;
    ui.img_viewBg.source = action ? "" : source;
    ui.figure.node.active = !!action;
    if (action) {
      ui.figure.source = source;
      ui.figure.repeat(action);
    }
    ui.cells.content.columns = side + 2;
    ui.field.scale = Math.min(COLUMNS / (side + 2), 1);
    ui.cells.dataProvider = this.cellsOf(data.arr);
    ui.progress.show(this, this.rows);
    const darkCount = darkCells(config, data.arr).length;
    ui.strokes.node.active = darkCount > 0;
    ui.btn_reset.node.active = !darkCount;
    ui.strokes.data = {
      captions: [i18n(look.once), i18n(look.ten)],
      cost,
      // A board that's nearly full takes no more strokes than it has dark cells.
      ten: darkCount < TEN ? multiply(cost, darkCount) : costOfTen,
      onTry: (num) => this.stroke(num),
    };
  }

  private stroke(num: number): void {
    this.operate({ id: Operation.Stroke, times: num }, (reward) => this.whenDataArrives(reward, (now, before) => {
      this.play(reward, num, now, before);
    }));
  }

  private play(reward: HeldReward, num: number, { arr: turned, arr2: reachedPrizes }: FlowersData, before: FlowersData): void {
    const { ui } = this;
    if (ui.strokes.isSkipped) return reward.show();
    const newCells = turned.filter((cell) => !before.arr.includes(cell));
    const { side, prizes } = this.config;
    const fullLines = linesOf(side)
      .map((line, i) => ({ ...line, rewards: prizes[i] ?? [] }))
      .filter(({ prize }) => reachedPrizes.includes(prize));
    const { cellRewards, linePrizes } = splitRewards(reward.loaders, fullLines.flatMap(({ rewards }) => rewards));
    const showRewards = (): void => {
      if (!fullLines.length || !linePrizes.length) return reward.show();
      const runLines = (): void => this.runLines(fullLines, turned, () => reward.show({ entityList: linePrizes }));
      if (!cellRewards.length) return runLines();
      this.onSeen = runLines;
      rewardPorts.show({ entityList: cellRewards, showsDuringGame: true });
    };
    ui.strokes.node.active = false;
    if (num >= TEN) this.sweepOver(newCells, turned, showRewards);
    else this.turnUp(newCells, turned, showRewards);
  }

  /** Returns the board as it looks before the dogs have run. */
  private cellsWithoutLines(turned: readonly number[]): BoardCell[] {
    return this.cellsOf(turned).map((cell) => ({ ...cell, lines: 0 }));
  }

  private turnUp(newCells: readonly number[], turned: readonly number[], done: () => void): void {
    const { cells, flyer, landing, strokes } = this.ui;
    const size = this.config.side + 2;
    const board = this.cellsWithoutLines(turned);
    const [firstCell] = newCells;
    const target = firstCell === undefined ? null : cells.getItemNodeByIndex(firstCell);
    if (!target) return done();
    flyer.source = this.look.flying.source;
    flyer.node.active = true;
    flyer.repeat(this.look.flying.action);
    flyer.node.setPosition(0, -strokes.node.height - cells.node.height / 2);
    tween(flyer.node)
      .to(0.4, { x: target.x, y: target.y })
      .call(() => {
        flyer.node.active = false;
        landing.node.setPosition(target.x, target.y);
        this.undo(showOnce(landing, "ui_zhcq_jz"));
        for (const cell of newCells) {
          const delay = newCells.length > 1 ? SECONDS.nextCell * (Math.floor(cell / size) + (cell % size) - 1) : 0;
          cells.getItemCompByIndex<ActView356Item>(cell)?.turn(board[cell]!, delay, cell === firstCell ? done : undefined);
        }
      })
      .start();
  }

  private sweepOver(newCells: readonly number[], turned: readonly number[], done: () => void): void {
    const { cells, sweep } = this.ui;
    const board = this.cellsWithoutLines(turned);
    const size = this.config.side + 2;
    const edge = cells.node.width / 2;
    Object.assign(sweep, { active: true, x: -edge, height: cells.node.height });
    for (const cell of newCells) {
      cells.getItemCompByIndex<ActView356Item>(cell)?.turn(board[cell]!, (SECONDS.sweep * (cell % size)) / size);
    }
    tween(sweep)
      .to(SECONDS.sweep, { x: edge })
      .call(() => {
        sweep.active = false;
      })
      .delay(0.4)
      .call(done)
      .start();
  }

  /** Runs the dog along the lines, one after another. */
  private runLines([line, ...laterLines]: readonly Line[], turned: readonly number[], done: () => void): void {
    if (!line) return done();
    const { cells, runner } = this.ui;
    const { dog, motion } = this.look;
    const board = this.cellsOf(turned);
    const start = cells.getItemNodeByIndex(line.dog)!;
    const end = cells.getItemNodeByIndex(line.prize)!;
    const pointAt = (share: number): Point => ({ x: start.x + (end.x - start.x) * share, y: start.y + (end.y - start.y) * share });
    runner.source = dog.source;
    runner.node.active = true;
    runner.repeat(dog.action);
    runner.node.setPosition(start.x, start.y);
    cells.updateOneItem(line.dog, board[line.dog]);
    const run = tween(runner.node);
    if (motion === DogMotion.Line) {
      run.to(SECONDS.run, pointAt(1));
    } else {
      const hops = line.cells.length + 1;
      for (let i = 0; i < hops; i++) {
        const top = pointAt((i + 0.5) / hops);
        run
          .to(SECONDS.run / hops / 2, { x: top.x, y: top.y + HOP })
          .to(SECONDS.run / hops / 2, pointAt((i + 1) / hops))
          .call(() => {
            const cell = line.cells[i];
            if (cell !== undefined) cells.updateOneItem(cell, board[cell]);
          });
      }
    }
    run
      .call(() => {
        runner.node.active = false;
        for (const cell of [...line.cells, line.prize]) cells.updateOneItem(cell, board[cell]);
        this.runLines(laterLines, turned, done);
      })
      .start();
  }

  private switchBoard(reward: HeldReward): void {
    const { fx } = this.ui;
    tween(fx)
      .to(SECONDS.newBoard / 2, { scaleX: 0 })
      .call(() => {
        this.ui.cells.dataProvider = this.cellsOf([]);
      })
      .to(SECONDS.newBoard / 2, { scaleX: 1 })
      .call(() => reward.show())
      .start();
  }

  private stop(): void {
    const { runner, flyer, sweep, fx } = this.ui;
    for (const node of [runner.node, flyer.node, sweep]) {
      stopTweens(node);
      node.active = false;
    }
    stopTweens(fx);
    fx.scaleX = 1;
    this.onSeen = () => {};
  }
}

activity(flowers)([Act.IWD_DogSendFlowers, 1356, 2356], {
  view: ActView356,
  bar: ({ config }) => config.cost, hasMoney: false, ranks: { board: "ActView356Rank", prizes: "ActView356Reward" },
});
