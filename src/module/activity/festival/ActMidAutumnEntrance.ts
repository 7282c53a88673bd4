import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ShopWorkLO } from "@/config/shop";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ShopType_Shop_Enum as Shop } from "@/proxy/proto/ShopProto";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { ShopMgr } from "../../shop/ShopMgr";
import { ActivityConfig } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { FestivalSquare } from "./FestivalSquare";

/** Where the boxes hang in the tree. */
const PLACES: readonly (readonly [x: number, y: number])[] = [[-104, 20], [104, 30], [0, 110], [-44, -44], [60, -50]];

/** The festival's market; its shop replaces it while it isn't running. */
const STORE = ActCodeEnum.Act1043;

/** The mid-autumn festival's square, with a tree that drops mooncakes. */
@RefClass
export class ActMidAutumnEntrance extends bind(FestivalSquare, {
  btn_1016_eff: Node, axe: Node, _btn_store: GameButton, _store_name_lb: GameLabel,
  _ButtonRank: CommonButtonComponent, _ButtonReward: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/ActMidAutumnEntrance";
  override code: number = Act.CutDownTrees;
  protected override readonly emptyTip = "当前无月饼奖励";

  override addEvents(): void {
    super.addEvents();
    const { axe, _btn_store, _store_name_lb, _ButtonRank, _ButtonReward } = this.ui;
    const name = ActivityConfig.Ins.getActivityImg(STORE)?.des_title ?? ShopWorkLO.get(Shop.ShopTypeFestivalActivity)?.shopName;
    _store_name_lb.string = name ?? "";
    this.onPress(_btn_store, this._openStore);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.MIDAUTUMN_STORE, _btn_store.node, { x: 46, y: 66 }));
    this.onPress(_ButtonRank, () => openScreen("CommonRankAndRewardPanel", { configName: "ActMidAutumnRank" }));
    this.onPress(_ButtonReward, () => openScreen("CommonRankAndRewardPanel", { configName: "ActMidAutumnReward" }));
    tween(axe).to(0.5, { angle: 40 }).to(0.12, { angle: -14 }).to(0.2, { angle: 0 }).delay(0.5).repeat().start();
    this.undo(() => {
      for (const node of [axe, ...this.ui.gp_19_rewards.node.children]) stopTweens(node);
    });
  }

  private _openStore(): void {
    if (ActivityModule.Ins.getInfo(STORE)) ActivityModule.Ins.openViewByCode(STORE);
    else ShopMgr.Ins.openByType({ shopType: Shop.ShopTypeFestivalActivity });
  }

  protected override showPacks(): void {
    super.showPacks();
    this.ui.btn_1016_eff.active = this.ui.btn_1016.node.active;
  }

  /** Hangs a box in the tree, where it sways. */
  protected override place(node: Node, index: number): void {
    stopTweens(node);
    node.setPosition(...PLACES[index]!);
    node.angle = index % 2 ? 6 : -6;
    tween(node).to(0.8 + 0.1 * index, { angle: -node.angle }).to(0.8 + 0.1 * index, { angle: node.angle }).repeat().start();
  }
}
