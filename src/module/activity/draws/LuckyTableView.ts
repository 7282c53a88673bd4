import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { angleTo } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tableDraw } from "@/rules/activity/tableDraw";
import { activity } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { TriesBar } from "../TriesBar";
import { luckyTable_arrow, LuckyTableItemPos, LuckyTableItemPos_runWay } from "./LuckyTableItemPos";
import { cellsOf, type LuckyTableItemComp } from "./LuckyTableItemComp";

const CELLS = 12;
/** Index of the cell beside which the car rests. */
const START = 10;
const ROUNDS = 2;
/** Seconds between two stops at full speed, and by which each of the last ones takes longer. */
const STOP_SECONDS = { fast: 0.05, slower: 0.035 };
const BRAKING_STOPS = 8;
/** Seconds that the hit cells flash before the rewards show. */
const FLASH_SECONDS = 0.6;

interface Arrow {
  index: number;
  isLit: boolean;
}

@RefClass
export class LuckyTableArrow extends ListItemRenderComponent<Arrow> {
  override setData(arrow: Arrow): void {
    super.setData(arrow);
    const [x, y, angle] = luckyTable_arrow[arrow.index]!;
    Object.assign(this.node, { x, y, angle: -angle });
    this.getComponent(GameSprite)!.source = `activity/new_ui/15/auto/fcdz_img_jiantou${arrow.isLit ? 2 : 1}`;
  }
}

/** A car that drives around a board of rewards, and stops beside one. */
@RefClass
export class LuckyTableView extends bind(ActivityBasePanel<typeof tableDraw>, {
  _reward_parent: ListView, _arrowParent: ListView, _car: Node, _blockNode: Node, draws: TriesBar,
}) {
  override addEvents(): void {
    super.addEvents();
    this.undo(() => stopTweens(this.ui._car));
  }

  override draw(): void {
    const { ui, config: { cost, finds } } = this;
    stopTweens(ui._car);
    ui._blockNode.active = false;
    ui._reward_parent.dataProvider = cellsOf(finds.map(({ rewards }) => rewards), LuckyTableItemPos);
    ui._arrowParent.dataProvider = Array.from({ length: CELLS }, (_, index): Arrow => ({ index, isLit: index === START }));
    this.stopAt(START);
    ui.draws.data = {
      captions: [i18n("发车1次"), i18n("发车10次")], cost, onTry: (num) => void this.operate({ num }, (reward) => this.drive(reward)),
    };
  }

  /** Puts the car beside a cell, facing the next one. */
  private stopAt(cell: number): void {
    const [x, y] = LuckyTableItemPos_runWay[cell]!;
    const [nextX, nextY] = LuckyTableItemPos_runWay[(cell + 1) % CELLS]!;
    Object.assign(this.ui._car, { x, y, angle: angleTo({ x, y }, { x: nextX, y: nextY }) });
  }

  private drive(reward: HeldReward): void {
    const { _car, _arrowParent, _reward_parent, _blockNode, draws } = this.ui;
    const show = (): void => reward.show({ mulConfig: draws.repeatConfig((num) => i18n`再发车${num}次`) });
    // Not every server tells which cells were hit.
    const { bingo = [] } = (reward.info ?? {}) as { bingo?: number[] };
    if (draws.isSkipped || !bingo.length) return show();
    _blockNode.active = true;
    const hits = bingo.map((id) => this.config.finds.findIndex((find) => find.id === id));
    const stops = ROUNDS * CELLS + ((hits.at(-1)! - START + CELLS) % CELLS);
    const run = tween(_car);
    AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
    for (let i = 1; i <= stops; i++) {
      const previousCell = (START + i - 1) % CELLS;
      const cell = (START + i) % CELLS;
      const [x, y] = LuckyTableItemPos_runWay[cell]!;
      const brakingStops = Math.max(BRAKING_STOPS - (stops - i), 0);
      run.to(STOP_SECONDS.fast + STOP_SECONDS.slower * brakingStops, { x, y }).call(() => {
        this.stopAt(cell);
        _arrowParent.updateOneItem(previousCell, { index: previousCell, isLit: false });
        _arrowParent.updateOneItem(cell, { index: cell, isLit: true });
      });
    }
    run
      .call(() => {
        AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
        for (const hit of new Set(hits)) _reward_parent.getItemCompByIndex<LuckyTableItemComp>(hit)?.flash();
      })
      .delay(FLASH_SECONDS)
      .call(show)
      .start();
  }
}

activity(tableDraw)([Act.Turntable], { view: LuckyTableView, bar: paymentItems });
