import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { NewMagpieEventLO } from "@/config/activity";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act, ENewMagpieEventType_Activity_Enum as Event } from "@/proxy/proto/ActivityProto";
import { cellBeside, exploring, type ExploringData, isExplored, lastLayerOf, rowAt, STEP } from "@/rules/activity/exploring";
import { ownRows } from "@/rules/rows";
import { canPay } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { Act343RoleEntity, MoveSpeed } from "../dice/Act343RoleEntity";
import { ActView337EndView } from "../games/ActView337EndView";
import { FoundThings } from "../FoundThings";
import type { HeldReward } from "../HeldReward";
import { linkedActivity } from "../linked";
import type { ActView348ItemComp, Place } from "./ActView348ItemComp";
import { ActView348ShopView } from "./ActView348ShopView";
import { Actview348TipsView } from "./ActView348TipsView";

const SPACING = { column: 137, row: 128 };
const PLAYER_Y = -236;
/** Visible columns on each side of the player, and rows above the lowest. */
const VISIBLE = { beside: 3, rows: 6 };
/** At a chapter's end the map stops scrolling, and the player moves up this many rows. */
const MAX_CLIMB = 3;
const SECONDS = { follow: 0.35, find: 0.45 };

const IMAGES = "activity/new_ui/348/auto/";
const SKINS: Readonly<Record<number, { ground: string; base: string; hasWaves?: boolean }>> = {
  [Act.NewMagpie]: { ground: "activity/new_ui/348/csyc_bg_xcqf", base: `${IMAGES}csyc_img_taizi`, hasWaves: true },
  1348: { ground: "activity/new_ui/348/hdlx_bg_haidai", base: `${IMAGES}hdlx_img_taizi` },
  2348: { ground: "activity/new_ui/348/party", base: `${IMAGES}hdlx_img_taizi` },
};

/** Returns how many rows above the usual position the player stands. */
function climbOf(data: ExploringData): number {
  if (isExplored(data, ownRows)) return MAX_CLIMB;
  const rowsToEnd = lastLayerOf(data.chapter, ownRows) - data.layer;
  return Math.min(MAX_CLIMB, Math.max(0, MAX_CLIMB + 1 - rowsToEnd));
}

/** A map on which the player sees only the next row. */
@RefClass
export class ActView348 extends bind(ActivityBaseView<typeof exploring>, {
  img_ground: GameSprite, waves: Node, map: Node, cells: ListView, role: Act343RoleEntity, finds: FoundThings, doubleSpine: GameSpine,
  lb_chapter: GameLabel, gp_double: Node, lb_double: GameLabel, gp_discount: Node, lb_discount: GameLabel, flyIcon: GameSprite,
  btn_shop: CommonButtonComponent, conver_btn: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/348/Actview348";
  override readonly skipsRewardPopUp = true;

  override addEvents(): void {
    super.addEvents();
    const { cells, btn_shop, conver_btn } = this.ui;
    this.onPick(cells, (place: Place) => this.clickFun(place));
    this.onPress(btn_shop, this.openShopView);
    this.linkActivity(conver_btn, linkedActivity(this.code) ?? Act.FestivalExchangeShop);
    this.undo(() => this.halt());
  }

  private get skin() {
    return SKINS[this.code] ?? SKINS[Act.NewMagpie]!;
  }

  override draw(): void {
    const { data, ui } = this;
    this.halt();
    ui.img_ground.source = this.skin.ground;
    ui.waves.active = !!this.skin.hasWaves;
    ui.lb_chapter.string = `${i18n`第${data.chapter}章`}  ·  ${data.layer}/${lastLayerOf(data.chapter, ownRows)}`;
    ui.gp_double.active = !!data.double;
    ui.lb_double.string = `x${data.double}`;
    ui.gp_discount.active = !!data.discount;
    ui.lb_discount.string = `-${data.discount}%`;
    ui.btn_shop.node.active = this.hasShop(data);
    ui.cells.dataProvider = this.places();
    const playerPlace = this.placeOf(0, 0);
    ui.role.stand(playerPlace, { ...playerPlace, x: 1 });
  }

  private placeOf(row: number, column: number, data: ExploringData = this.data): Point {
    return { x: column * SPACING.column, y: PLAYER_Y + (row + climbOf(data)) * SPACING.row };
  }

  private places(): Place[] {
    const { data, skin: { base } } = this;
    const isOver = isExplored(data, ownRows);
    const endRow = isOver ? 0 : lastLayerOf(data.chapter, ownRows) - data.layer;
    const lowestRow = -climbOf(data) - 1;
    const highestRow = Math.min(lowestRow + VISIBLE.rows, endRow);
    const places: Place[] = [];
    for (let row = lowestRow; row <= highestRow; row++) {
      const isEnd = row === endRow;
      for (let column = -VISIBLE.beside; column <= VISIBLE.beside; column++) {
        // A chapter's last row has a single place.
        if (isEnd && column) continue;
        const [, event = 0] = cellBeside(rowAt(data, row, isOver), data.grid, column) ?? [];
        const image = isEnd ? "prize" : NewMagpieEventLO.get(event)?.image;
        places.push({
          at: this.placeOf(row, column), row, column, base, image: image ? IMAGES + image : "",
          isHidden: row > 1 && !isEnd, isChoice: row === 1 && Math.abs(column) <= 1,
        });
      }
    }
    return places;
  }

  private hasShop({ shop }: ExploringData): boolean {
    return Object.keys(shop).length > 0;
  }

  private openShopView(): void {
    openScreen(ActView348ShopView, { activityCode: this.code });
  }

  // Steps

  private clickFun({ row, column, isChoice }: Place): void {
    const { data, rows } = this;
    if (!row && !column && this.hasShop(data)) return this.openShopView();
    if (!isChoice) return PopMgr.Ins.show(i18n("只能往前探索"));
    const [step] = rows;
    if (!step?.isTry || !canPay(step.costs!)) return;
    const [cellId, event] = cellBeside(data.nextLayer, data.grid, column)!;
    this.operate({ id: STEP, num: cellId }, (reward) => this.whenDataArrives(reward, (now, before) => {
      this.walk(column, event, reward, now, before);
    }));
  }

  private walk(column: number, event: number, reward: HeldReward, now: ExploringData, before: ExploringData): void {
    const { ui } = this;
    const goal = this.placeOf(1, column, before);
    const type = NewMagpieEventLO.get(event)?.type as Event | undefined;
    const index = (ui.cells.dataProvider as Place[]).findIndex((place) => place.row === 1 && place.column === column);
    const climb = climbOf(now) - climbOf(before);
    ui.role.moveTo([goal], MoveSpeed, () => {
      ui.role.rest();
      AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
      ui.cells.getItemCompByIndex<ActView348ItemComp>(index)?.open();
      if (now.double < before.double) this.undo(showOnce(ui.doubleSpine, "ui_hdlx_sbjl"));
      if (type === Event.Box) ui.finds.rise(goal, reward.loaders);
      this.after(SECONDS.find, () => {
        const arrive = (): void => this.arrive(now, before, type, event, reward);
        if (now.chapter !== before.chapter || isExplored(now, ownRows)) return arrive();
        tween(ui.map).to(SECONDS.follow, { x: -column * SPACING.column, y: (climb - 1) * SPACING.row }).call(arrive).start();
      });
    });
  }

  private arrive(now: ExploringData, before: ExploringData, type: Event | undefined, event: number, reward: HeldReward): void {
    const { loaders } = reward;
    this.applyShownData(now);
    if (type === Event.Chapter) {
      reward.apply();
      return openScreen(ActView337EndView, { title: i18n("探索完成"), reward: loaders, unit: i18n`第${before.chapter}章` });
    }
    if (type === Event.Box) return reward.apply();
    reward.show();
    if (type === Event.Shop) this.openShopView();
    if (type === Event.Buff) openScreen(Actview348TipsView, { event, flyFun: () => this.flyFun(event) });
  }

  /** Moves a buff's icon to its counter. */
  private flyFun(event: number): void {
    const { flyIcon, gp_double, gp_discount } = this.ui;
    const { image, buff } = NewMagpieEventLO.get(event)!;
    const goal = "double" in (buff as object) ? gp_double : gp_discount;
    const { node } = flyIcon;
    flyIcon.source = IMAGES + image;
    Object.assign(node, { x: 0, y: 0, scaleX: 1, scaleY: 1, active: true });
    const { x, y } = node.parent!.toLocal(goal.toWorld());
    tween(node)
      .to(0.45, { x, y, scaleX: 0.4, scaleY: 0.4 })
      .call(() => {
        node.active = false;
      })
      .start();
  }

  private halt(): void {
    const { map, role, finds, flyIcon, doubleSpine } = this.ui;
    for (const node of [map, flyIcon.node]) stopTweens(node);
    role.stop();
    finds.clear();
    Object.assign(map, { x: 0, y: 0 });
    flyIcon.node.active = doubleSpine.node.active = false;
  }
}

activity(exploring)([Act.NewMagpie, 1348, 2348], {
  view: ActView348,
  bar: ({ config: { ranges: [range] } }) => range!.cost.slice(0, 1),
  hasMoney: false,
  litBy: linkedActivity,
  // The first cost of a step lights the red dot. Goods of the map's shop don't.
  noticeFunc: ({ rows, held }) => rows.some(({ isTry, costs: [cost] = [] }) => isTry && !!cost && held(cost[0], cost[1]) >= cost[2]),
  ranks: { board: "ActView348Rank", prizes: "ActView348Reward" },
});
