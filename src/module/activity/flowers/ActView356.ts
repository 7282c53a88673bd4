import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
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
const HOP = 26;

/** Splits a stroke's rewards into those of the cells and the prizes of completed lines. */
export function splitRewards(all: Iterable<IEntityDataLoader>, prizes: readonly Triple[]): [plain: RewardList, ofLines: RewardList] {
  const left = new Map<string, number>();
  for (const prize of prizes) left.set(prize.join("_"), (left.get(prize.join("_")) ?? 0) + 1);
  const lists: [RewardList, RewardList] = [new RewardList(), new RewardList()];
  for (const loader of all) {
    const key = [loader.type, loader.code, loader.num].join("_");
    const count = left.get(key) ?? 0;
    if (count) left.set(key, count - 1);
    lists[count ? 1 : 0].addEntity(loader);
  }
  return lists;
}

/** A board of cells to turn up. A dog runs along each line that's full, to the prize at its end. */
@RefClass
export class ActView356 extends bind(ActivityBaseView<typeof flowers>, {
  img_ground: GameSprite, img_viewBg: GameSprite, figure: GameSpine, cells: ListView, fx: Node, runner: GameSpine, flyer: GameSpine,
  sweep: Node, progress: Ladder, strokes: TriesBar, btn_reset: CommonButtonComponent,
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
    const { side, once, ten } = config;
    this.stop();
    const [source, action] = look.figure;
    ui.img_ground.source = look.background;
    ui.img_viewBg.source = action ? "" : source;
    ui.figure.node.active = !!action;
    if (action) {
      ui.figure.source = source;
      ui.figure.repeat(action);
    }
    ui.cells.content.columns = side + 2;
    ui.cells.dataProvider = this.cellsOf(data.arr);
    ui.progress.show(this, this.rows);
    const left = darkCells(config, data.arr).length;
    ui.strokes.node.active = left > 0;
    ui.btn_reset.node.active = !left;
    ui.strokes.data = {
      captions: [i18n(look.once), i18n(look.ten)],
      cost: once,
      // A board that's nearly full takes no more strokes than it has dark cells.
      ten: left < TEN ? multiply(once, left) : ten,
      onTry: (num) => void this.operate({ id: Operation.Stroke, times: num }, (reward) => this.whenDataArrives(reward, (now, before) => {
        this.play(reward, num, now, before);
      })),
    };
  }

  private play(reward: HeldReward, num: number, { arr, arr2: reached }: FlowersData, before: FlowersData): void {
    const { ui } = this;
    if (ui.strokes.isSkipped) return reward.show();
    const fresh = arr.filter((cell) => !before.arr.includes(cell));
    const { side, prizes: ofBoard } = this.config;
    const lines = linesOf(side).filter(({ prize }) => reached.includes(prize));
    const prizes = linesOf(side).flatMap(({ prize }, i) => (reached.includes(prize) ? (ofBoard[i] ?? []) : []));
    const [plain, ofLines] = splitRewards(reward.loaders, prizes);
    const after = (): void => {
      if (!lines.length || !ofLines.length) return reward.show();
      const run = (): void => this.runLines(lines, arr, () => reward.show({ entityList: ofLines }));
      if (!plain.length) return run();
      this.onSeen = run;
      rewardPorts.show({ entityList: plain, showsDuringGame: true });
    };
    ui.strokes.node.active = false;
    if (num >= TEN) this.sweepOver(fresh, arr, after);
    else this.turnUp(fresh, arr, after);
  }

  private turnUp(fresh: readonly number[], arr: readonly number[], done: () => void): void {
    const { cells, flyer, strokes } = this.ui;
    const size = this.config.side + 2;
    const all = this.cellsOf(arr).map((cell) => ({ ...cell, lines: 0 }));
    const [source, action] = this.look.flying;
    const [first] = fresh;
    const target = first === undefined ? null : cells.getItemNodeByIndex(first);
    if (!target) return done();
    flyer.source = source;
    flyer.node.active = true;
    flyer.repeat(action);
    flyer.node.setPosition(0, -strokes.node.height - cells.node.height / 2);
    tween(flyer.node)
      .to(0.4, { x: target.x, y: target.y })
      .call(() => {
        flyer.node.active = false;
        for (const cell of fresh) {
          const delay = fresh.length > 1 ? SECONDS.nextCell * (Math.floor(cell / size) + (cell % size) - 1) : 0;
          cells.getItemCompByIndex<ActView356Item>(cell)?.turn(all[cell]!, delay, cell === first ? done : undefined);
        }
      })
      .start();
  }

  private sweepOver(fresh: readonly number[], arr: readonly number[], done: () => void): void {
    const { cells, sweep } = this.ui;
    const all = this.cellsOf(arr).map((cell) => ({ ...cell, lines: 0 }));
    const size = this.config.side + 2;
    const edge = cells.node.width / 2;
    sweep.active = true;
    sweep.x = -edge;
    for (const cell of fresh) cells.getItemCompByIndex<ActView356Item>(cell)?.turn(all[cell]!, (SECONDS.sweep * (cell % size)) / size);
    tween(sweep)
      .to(SECONDS.sweep, { x: edge })
      .call(() => void (sweep.active = false))
      .delay(0.4)
      .call(done)
      .start();
  }

  /** Runs the dog along the lines, one after another. */
  private runLines([line, ...others]: readonly Line[], arr: readonly number[], done: () => void): void {
    if (!line) return done();
    const { cells, runner } = this.ui;
    const [from, to] = [line.dog, line.prize].map((cell) => cells.getItemNodeByIndex(cell)!);
    const all = this.cellsOf(arr);
    const [source, action] = this.look.dog;
    runner.source = source;
    runner.node.active = true;
    runner.repeat(action);
    runner.node.setPosition(from!.x, from!.y);
    cells.updateOneItem(line.dog, all[line.dog]);
    const hops = this.look.motion === DogMotion.Jump ? line.cells.length + 1 : 1;
    const run = tween(runner.node);
    for (let i = 1; i <= hops; i++) {
      const [x, y] = [from!.x + ((to!.x - from!.x) * i) / hops, from!.y + ((to!.y - from!.y) * i) / hops];
      const [lastX, lastY] = [from!.x + ((to!.x - from!.x) * (i - 1)) / hops, from!.y + ((to!.y - from!.y) * (i - 1)) / hops];
      if (hops > 1) run.to(SECONDS.run / hops / 2, { x: (x + lastX) / 2, y: (y + lastY) / 2 + HOP });
      run.to(hops > 1 ? SECONDS.run / hops / 2 : SECONDS.run, { x, y }).call(() => {
        const cell = line.cells[i - 1];
        if (cell !== undefined) cells.updateOneItem(cell, all[cell]);
      });
    }
    run
      .call(() => {
        runner.node.active = false;
        for (const cell of [...line.cells, line.prize]) cells.updateOneItem(cell, all[cell]);
        this.runLines(others, arr, done);
      })
      .start();
  }

  private switchBoard(reward: HeldReward): void {
    const { fx } = this.ui;
    tween(fx)
      .to(SECONDS.newBoard / 2, { scaleX: 0 })
      .call(() => void (this.ui.cells.dataProvider = this.cellsOf([])))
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
  bar: ({ config }) => config.once, hasMoney: false, ranks: { board: "ActView356Rank", prizes: "ActView356Reward" },
});
