import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { multiply } from "@/rules/costs";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { MineClearanceModule } from "../MineClearanceModule";
import type { RiseItem } from "./RiseItemComp";

/** Lets the player revive fallen heroes. */
@RefClass
export class RiseView extends bind(BasePanel, { list: ListView, rise_btn: ColorCostBtnComponent }) {
  override skinName = "MineClearance/prefabs/rise_view";
  private riseList: string[] = [];

  override addEvents(): void {
    this.onPress(this.ui.rise_btn, this.rise);
  }

  override updateView(): void {
    this.riseList = [];
    const fallen = [...MineClearanceModule.Ins.getBattleHeroList().values()].filter(({ isAlive }) => !isAlive);
    this.ui.list.dataProvider = fallen.map(({ hero }): RiseItem => ({ hero: hero!, clickFunc: (...args) => this.clickBineFunc(...args) }));
    this.updateCost();
  }

  private clickBineFunc(uuid: string, tick: GameSprite, headstone?: GameSprite | null): void {
    const isChosen = !this.riseList.includes(uuid);
    this.riseList = isChosen ? [...this.riseList, uuid] : this.riseList.filter((chosenUuid) => chosenUuid !== uuid);
    if (isChosen) tick.source = "MineClearance/new_ui/auto/cjrw_img_gou";
    tick.node.active = isChosen;
    if (headstone) headstone.node.active = !isChosen;
    this.updateCost();
  }

  private updateCost(): void {
    this.ui.rise_btn.cost = this.costs;
  }

  private get costs(): Triple[] {
    return multiply(ConfigMgr.getConstJson<Triple[]>("AbyssMazeResurrectionCosts") ?? [], Math.max(this.riseList.length, 1));
  }

  private rise(): void {
    if (!this.riseList.length) return PopMgr.Ins.show(i18n("请选择要复活的狗将"));
    if (!EntityDataLoader.Ins.checkEnough(this.costs, true)) return;
    const { riseList: uuids } = this;
    const isDone = (): boolean => uuids.every((uuid) => MineClearanceModule.Ins.getBattleHeroList().get(uuid)?.isAlive);
    this.whenDone(AbyssMazeHeroProxy.Ins.ResurrectionRequest({ uuids }), isDone, () => this.close());
  }
}
