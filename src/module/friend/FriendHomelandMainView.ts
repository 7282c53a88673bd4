import { CopyCamera } from "@/component/CopyCamera";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { FriendModule } from "./FriendModule";
import { FriendHomelandMainViewOpenWay as Way } from "./FriendViewType";
import { HomelandDamage } from "./HomelandDamage";
import { HomelandDishes } from "./HomelandDishes";
import { HomelandPets } from "./HomelandPets";
import type { HomeVisit } from "./HomeVisit";

const SLIDE_SECONDS = 0.3;

/** Somebody's homeland, or the player's own. */
@RefClass
export class FriendHomelandMainView extends bind(BaseView, {
  content: Node,
  copyCamera: CopyCamera,
  snapshot: Node,
  dishes: HomelandDishes,
  damage: HomelandDamage,
  pets: HomelandPets,
  own_playerHead: PlayerHeadDataComponent,
  own_name_lb: GameLabel,
  back_btn: GameButton,
  neighbour_btn: GameButton,
  go_home_btn: GameButton,
  btn_gamehall: GameButton,
}) {
  static override readonly demo = (): HomeVisit => ({ playerId: PlayerModule.Ins.playerId });
  override skinName = "friend/prefabs/friendHomelandMainView";
  override isOpaque = true;
  private params: HomeVisit | undefined;
  private _isPopWelcome = false;

  override initRunData(visit: HomeVisit): void {
    this.slide(visit.openWay);
    this.params = visit;
    this._isPopWelcome = false;
    FriendModule.Ins.switchHome(visit.playerId);
    FriendModule.Ins.homeOwner = undefined;
    AudioMgr.Ins.playBgm(AudioConfig.HomeBgm);
  }

  override addEvents(): void {
    const { back_btn, neighbour_btn, go_home_btn, btn_gamehall } = this.ui;
    this.onPress(back_btn, () => this.close());
    this.onPress(neighbour_btn, () => openScreen("FriendHomelandListView"));
    this.onPress(go_home_btn, () => {
      const playerId = PlayerModule.Ins.playerId;
      openScreen("FriendHomelandMainView", { ...this.params, playerId, openWay: Way.R2L });
    });
    btn_gamehall.node.active = UnlockMgr.Ins.checkPass(Feature.MiniGameMgr).allow;
    this.onPress(btn_gamehall, () => openScreen("GameHallMainView"));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.GameHallEntrance, btn_gamehall.node));
  }

  override updateView(): void {
    const { params, ui } = this;
    if (!params) return;
    const { playerId } = params;
    ui.go_home_btn.node.active = playerId !== PlayerModule.Ins.playerId;
    ui.own_name_lb.string = "";
    for (const part of [ui.dishes, ui.damage, ui.pets]) part.data = params;
    const friend = FriendModule.Ins.getFriend(playerId)?.baseInfo;
    if (friend) this.showOwner(friend);
    const showStranger = ({ baseInfo }: PublicPlayer): void => {
      if (baseInfo) this.showOwner(baseInfo);
    };
    findPlayer(this, friend ? undefined : playerId, showStranger, { moduleId: Feature.Friend });
  }

  override onClose(): void {
    for (const { node } of [this.ui.dishes, this.ui.damage, this.ui.pets]) stopTweens(node);
    this.params = undefined;
    FriendModule.Ins.switchHome(0);
    AudioMgr.Ins.stopBgm(true);
  }

  /** Slides the previous homeland out on one side, and the next one in from the other. */
  private slide(openWay: Way | undefined): void {
    const { content, copyCamera, snapshot } = this.ui;
    stopTweens(content);
    stopTweens(snapshot);
    content.x = 0;
    snapshot.active = false;
    if (!openWay || !this.params) return;
    const side = openWay === Way.L2R ? -1 : 1;
    copyCamera.renderToSpriteOnce();
    snapshot.active = true;
    snapshot.x = 0;
    content.x = side * content.width;
    const hideSnapshot = (): void => {
      snapshot.active = false;
    };
    tween(content).to(SLIDE_SECONDS, { x: 0 }).start();
    tween(snapshot).to(SLIDE_SECONDS, { x: -side * content.width }).call(hideSnapshot).start();
  }

  private showOwner(owner: BaseInfo_GameDef_S2C): void {
    const { own_playerHead, own_name_lb } = this.ui;
    const name = owner.name ?? "";
    FriendModule.Ins.homeOwner = owner;
    own_playerHead.setData({ baseInfo: owner });
    own_name_lb.string = name;
    if (this._isPopWelcome || owner.playerId === PlayerModule.Ins.playerId) return;
    this._isPopWelcome = true;
    PopMgr.Ins.show(i18n`欢迎进入${name}的家园`);
  }
}
