import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { FriendCansLO } from "@/config/friend";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { CanInfo_Friend_S2C as Dish } from "@/proxy/proto/FriendProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { lineUpOfDish } from "@/rules/friend";
import { awaitBattle } from "../battle/afterBattle";
import { CommonSimpleFormationView } from "../common/CommonSimpleFormationView";
import { requestOnce } from "../common/once";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroFormationChangePosItemComp } from "../hero/HeroFormationChangePosItemComp";
import { HeroModule } from "../hero/HeroModule";
import { HeroUtils } from "../hero/HeroUtils";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { TeamFormationModule } from "../teamFormation/TeamFormationModule";
import { dishPicture } from "./DishSlot";
import { FriendEventType, FriendModule } from "./FriendModule";

export interface DishOffer {
  canInfo: Dish;
  /** Player in whose homeland the dish is. */
  ownerId: number;
}

/** Returns the homeland's current dish if its level or holder has changed. A dish that the player holds counts as unchanged. */
export function changedDish({ canInfo: dish, ownerId }: DishOffer): Dish | undefined {
  const isMine = dish.playerId === PlayerModule.Ins.playerId;
  if (isMine && FriendModule.Ins.selfCans.some((held) => held.canInfo.level === dish.level)) return undefined;
  const currentDish = FriendModule.Ins.getDish(ownerId);
  const isSame = currentDish?.level === dish.level && (currentDish?.playerId ?? 0) === (dish.playerId ?? 0);
  return isSame ? undefined : currentDish;
}

function lifeText(heroes: readonly Hero[]): string {
  const life = heroes.reduce((sum, { attr }) => sum + GeneralConfig.getAttrValue(Attr.Life, attr?.getValue(Attr.Life)), 0);
  return `${i18n("生命")} ${NumberFormatUtils.formatNumStyle1(life)}`;
}

/** Height of the player's team, which the extended hero list covers. */
const TEAM_HEIGHT = 366;
/** Right margins of the team's power, depending on the hero list. */
const POWER_MARGIN = { usual: 14, extended: 150 };

/** Line-up to take a dish. The same heroes defend it afterwards. */
@RefClass
export class FriendCanFormationView extends bind(CommonSimpleFormationView, {
  _gp_enermyFormation: HeroFormationChangePosItemComp,
  _gp_noEnemy: Node,
  free_dish: GameSprite,
  battle_can_name_lb: GameLabel,
  _lb_leftFightCap: GameLabel,
  _lb_rightFightCap: GameLabel,
  _gp_hpLeft: Node,
  _lb_leftHp: GameLabel,
  _gp_hpRight: Node,
  _lb_rightHp: GameLabel,
  left_hero_list: ListView,
  right_hero_list: ListView,
  bottom: Node,
  btn_extend: GameButton,
  img_extend: GameSprite,
  all_btn: CommonButtonComponent,
}) {
  /** In nobody's homeland: no news can change it. */
  static override readonly demo = (): object => ({ canInfo: { level: 3, playerId: 126, openDt: 2e9 }, ownerId: 0 });
  override skinName = "friend/prefabs/friendCanFormationView";
  private offer!: DishOffer;
  private isExtended = false;

  private get _moduleId(): number {
    return lineUpOfDish(this.offer.canInfo.level ?? 1);
  }

  override addEvents(): void {
    super.addEvents();
    this.listen(FriendModule.Ins, [FriendEventType.CAN_UPDATE, FriendEventType.GetPlayerCanInfo], this.updateOffer);
    this.onPress(this.ui.btn_extend, () => this.extend(!this.isExtended));
    this.onPress(this.ui.all_btn, () => this.ui.filterTabBar.setIndex(TabBarComponent.NONE));
  }

  /** Extends the hero list over the player's team, or shrinks it again. */
  private extend(isExtended: boolean): void {
    const { bottom, formatTipsTxt, formation, heroList, img_extend, left_hero_list, _lb_leftFightCap, _gp_hpLeft } = this.ui;
    if (isExtended !== this.isExtended) bottom.getComponent(Widget)!.top! += isExtended ? -TEAM_HEIGHT : TEAM_HEIGHT;
    this.isExtended = formation.blockTouch = isExtended;
    formatTipsTxt.node.active = left_hero_list.node.active = _gp_hpLeft.active = !isExtended;
    _lb_leftFightCap.node.parent!.getComponent(Widget)!.right = isExtended ? POWER_MARGIN.extended : POWER_MARGIN.usual;
    img_extend.source = `resources/new_ui/common/tab/common_bth_jiantou${isExtended ? "" : "_01"}`;
    heroList.scrollToIndex(0);
  }

  /** Updates or closes the screen when another player is faster. */
  private updateOffer(): void {
    const dish = changedDish(this.offer);
    if (!dish || dish.playerId === PlayerModule.Ins.playerId) return;
    // Each level has a line-up of its own.
    if (!FriendModule.Ins.canTake(dish) || dish.level !== this.offer.canInfo.level) return this.close();
    this.offer = { ...this.offer, canInfo: dish };
    if (dish.playerId) PopMgr.Ins.show(i18n("这份料理刚刚被人占领"));
    this.ui.formatTipsTxt.string = i18n(this.task);
    this._initEnermy();
  }

  private get task(): string {
    return this.offer.canInfo.playerId ? "攻击占领者" : "占领并布阵防守";
  }

  /** The type allows for the base class's options, which never come. */
  override updateView(offer: DishOffer | object = {}): void {
    if (!("canInfo" in offer)) return;
    this.offer = offer;
    super.updateView({
      heroList: HeroModule.Ins.heroList,
      sortHeroList: true,
      getUuid2PosMap: () => this.lineUp,
      formationTipsTxt: this.task,
      confirmCb: (formation) => this.requestDish(formation),
    });
    this.extend(false);
    this._initEnermy();
    // The dish may have been taken while the screen was loading.
    this.updateOffer();
  }

  /** Line-up for the dish's level, or else that of the main team. */
  private get lineUp(): Record<string, number> {
    const savedLineUp = TeamFormationModule.Ins.getUuid2PosMap(this._moduleId);
    return Object.keys(savedLineUp).length ? savedLineUp : HeroModule.Ins.getUuid2BattlePosMap();
  }

  _initEnermy(): void {
    const { _gp_enermyFormation: board, right_hero_list, _gp_noEnemy, free_dish } = this.ui;
    const { battle_can_name_lb, _lb_rightFightCap, _gp_hpRight, confirmBtn } = this.ui;
    const { level = 0, playerId } = this.offer.canInfo;
    board.blockTouch = true;
    board.setData({});
    right_hero_list.dataProvider = [];
    board.node.active = !!playerId;
    _gp_noEnemy.active = !playerId;
    free_dish.source = dishPicture(level);
    battle_can_name_lb.string = i18n(FriendCansLO.get(level)?.name ?? "");
    _lb_rightFightCap.string = i18n("战力：") + "???";
    _gp_hpRight.active = false;
    // The screen's title has the same Chinese text, but another translation.
    confirmBtn.string = playerId ? i18n("开 战") : i18n`布 阵${""}`;
    confirmBtn.color = playerId ? BTN_COLOR.YELLOW : BTN_COLOR.GREEN;
    findPlayer(this, playerId, (player) => this.showEnemy(player), { moduleId: this._moduleId });
  }

  private showEnemy({ baseInfo, heroList }: PublicPlayer): void {
    const heroes = new Map(Array.from(heroList ?? [], (hero) => [hero.uuid!, hero]));
    const standing = [...heroes.values()].filter(({ pos }) => pos);
    const { _gp_enermyFormation: board, _lb_rightFightCap, _gp_hpRight, _lb_rightHp, right_hero_list } = this.ui;
    right_hero_list.dataProvider = standing.map((hero) => HeroDataLoader.of(hero));
    board.setData({
      uuid2PosMap: Object.fromEntries(standing.map(({ uuid, pos }) => [uuid!, pos!])),
      getHeroInfoFunc(uuid) {
        const hero = heroes.get(uuid);
        return hero && { ...hero, profession: HeroUtils.getProfession(hero) };
      },
    });
    board.setModelFlipX(true);
    _lb_rightFightCap.string = powerText(baseInfo?.fightCap);
    _gp_hpRight.active = true;
    _lb_rightHp.string = lifeText(standing);
  }

  protected override updateHeroList(): void {
    super.updateHeroList();
    const { all_btn, filterTabBar } = this.ui;
    all_btn.color = filterTabBar.currentIndex === TabBarComponent.NONE ? BTN_COLOR.SMALL_YELLOW : BTN_COLOR.SMALL_BLUE;
    const { formation } = this.ui.formation.getCurFormationState();
    const heroes = [...formation].flatMap(([_pos, uuid]) => HeroModule.Ins.getHero(uuid) ?? []);
    this.ui.left_hero_list.dataProvider = heroes.map((hero) => HeroDataLoader.of(hero));
    this.ui._lb_leftFightCap.string = powerText(heroes.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0));
    this.ui._lb_leftHp.string = lifeText(heroes);
  }

  /** Saves the line-up for dishes of this level, then requests the dish. */
  private requestDish(formation: Dictionary<number, string>): void {
    const { ownerId, canInfo } = this.offer;
    const { level, playerId } = canInfo;
    // It may have been finished while the player chose heroes.
    if (!FriendModule.Ins.canTake(canInfo)) return;
    const isTaken = (): boolean => FriendModule.Ins.selfCans.some((held) => held.canInfo.level === level);
    const capture = (): SentRequest | undefined => {
      // The player hasn't chosen to fight somebody who was faster.
      const holderId = FriendModule.Ins.getDish(ownerId)?.playerId;
      if (holderId && holderId !== playerId) return undefined;
      const request = FriendProxy.Ins.CaptureCanRequest({ playerId: ownerId });
      return playerId ? awaitBattle(request) : request;
    };
    const request = requestOnce(`dish ${ownerId}`, () => {
      // Only friends' dishes are kept up to date. The answer comes before the one about the line-up.
      if (!FriendModule.Ins.getCanByPlayerId(ownerId)?.canInfo) FriendModule.Ins.getOtherCanInfo(ownerId, 0);
      return TeamFormationModule.Ins.changeModuleHeroList(this._moduleId, formation).thenSend(capture);
    });
    this.whenDone(request, isTaken, () => {
      // Without its animation, as it already shows who has won.
      UIMgr.Ins.close("FriendCanInfoPanel", true);
      this.close();
    });
  }
}
