import { UIMgr } from "@/core/manager/UIMgr";
import { ease } from "@/engine/ease";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { GameSprite } from "@/extension/game/GameSprite";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { loopOf } from "@/module/hangup/IdleLoop";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { shareOfRound } from "@/rules/idleGold";
import { idleTables } from "@/rules/idleTables";
import { BattleModule, IDLE_BATTLES } from "../BattleModule";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BattleUtils } from "../utils/BattleUtils";
import { BattleEnterSceneType } from "../vos/BattleCustomParamsVo";
import type { BattleData } from "../vos/BattleData";
import type { BattleEntityData } from "../vos/BattleEntityData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleBaseWidget } from "./BattleBaseWidget";
import { BattleWidgetEvents } from "./BattleWidgetEvents";

const COINS = 4;
/** Horizontal offsets of the crystals that a boss drops, in pixels. */
const CRYSTALS = [0, -55, 55];
/** Position of the gold on the main screen, and of the coins in the race, from the top right corner. */
const PURSES = { home: { right: 208, top: 93 }, race: { right: 270, top: 48 } };
const random = (from: number, to: number): number => from + Math.random() * (to - from);

/** Moves a thrown coin as `t` goes from 0 to 1. */
class BattleCoinTweener {
  private readonly from: Point;
  private readonly direction = Math.random() < 0.5 ? -1 : 1;
  private ratio = 0;

  constructor(
    readonly coin: Node,
    private readonly distance: number,
    private readonly factor: number,
  ) {
    this.from = { x: coin.x, y: coin.y };
  }

  get t(): number {
    return this.ratio;
  }

  set t(value: number) {
    this.ratio = value;
    const height = this.distance * this.factor * Math.sin(Math.min(value, 1) * Math.PI);
    this.coin.setPosition(this.from.x + this.direction * this.distance * value, this.from.y + height - 60 * value);
  }
}

/** Coins and crystals that defeated enemies drop in idle battles. */
@RefClass
export class BattleRewardAnimationWidget extends BattleBaseWidget {
  /** Parent of the coins. */
  layer: Node | null = null;
  item: Prefab | null = null;
  private uuid = "";
  private battleType: BattleType | undefined;
  private round = 1;
  /** Amount that the round's coins add to the purse. */
  private iconWillAdd = 0;
  /** Total life of the enemies. */
  private life = 0;
  /** Coins on the ground. */
  private readonly coins = new Set<BattleCoinTweener>();
  private readonly crystals = new Set<Node>();
  private pool: NodePoolForListHelper | null = null;

  override onLoad(): void {
    this.pool = this.node.addComponent(NodePoolForListHelper);
  }

  override onBattleDataChanged({ uuid, battleType }: BattleData): void {
    this.battleType = battleType;
    if (uuid === this.uuid) return;
    this.uuid = uuid;
    const params = BattleModule.Ins.getCustomParamsByBattleUUID(uuid);
    if (!params) return;
    const { sectionId = 0, round = 1 } = params.args ?? {};
    const { Section, paysFrom } = idleTables(battleType);
    const section = Section.get(sectionId);
    const num = section?.passRewards.entites.get(0)?.num ?? 0;
    this.iconWillAdd = shareOfRound(num, round, section?.round?.length || 1, paysFrom);
    this.round = round;
    // The team collects what lies on the ground before it walks on.
    if (params.enterType === BattleEnterSceneType.LeftMove_RightStand) this.collectCoin(0);
  }

  /** Dying enemies drop coins, and crystals if their avatar's row names any. */
  override onEntityEvent(event: BattleWidgetEvents, { entityId, code, camp }: BattleEntityData): void {
    if (event !== BattleWidgetEvents.Die || camp !== Side.EBattleSideDefence) return;
    if (this.battleType === undefined || !IDLE_BATTLES.includes(this.battleType)) return;
    const place = this.hud?.getEntity(entityId)?.hitPlace;
    if (!place || this.hud!.isBackground) return;
    this.playCoin(place, COINS);
    if (this.battleType !== BattleType.EBattleTypeHangUpSystem) return;
    CRYSTALS.forEach((x, i) => this.playCrystal({ x: place.x + x, y: place.y }, code, i * 0.12));
  }

  override onTeamInfoChanged(teams: List<BattleTeamData>): void {
    this.life = [...teams].find(({ camp }) => camp === Side.EBattleSideDefence)?.sumHp ?? 0;
  }

  /** Coins are only collected after a victory. */
  override onBattleEnd(): void {
    if (this.life <= 0) this.collectCoin(0.5);
  }

  override onExit(): void {
    this.clear();
  }

  override clear(): void {
    for (const thrown of this.coins) {
      stopTweens(thrown);
      this.putObj(thrown.coin);
    }
    this.coins.clear();
  }

  override onDestroy(): void {
    for (const crystal of this.crystals) crystal.destroy();
  }

  playCoin(position: Point, count: number): void {
    const isRace = this.battleType === BattleType.EBattleTypeHangUpCompetition;
    if (this.round < idleTables(this.battleType).paysFrom) return;
    for (let i = 0; i < count; i++) {
      const coin = this.getObj(BattlePathUtils.getNewUIPath(isRace ? "common_icon_ygb" : "common_img_diaoluo"));
      Object.assign(coin, { ...position, scale: 1.5 });
      this.layer!.addChild(coin);
      const thrown = new BattleCoinTweener(coin, Math.round(random(50, 170)), random(0.9, 1.3));
      this.coins.add(thrown);
      tween(thrown).to(random(0.5, 0.9) / this.timeScale, { t: 1 }, { ease: ease.outBounce }).start();
    }
  }

  /** A crystal flies from an enemy to the bag's button. `delay` is in seconds. */
  playCrystal(position: Point, code: number, delay = 0): void {
    const item = BattleUtils.getAvatarCfg(code, BattleType.EBattleTypeHangUpSystem)?.subtype ?? 0;
    if (item <= 0 || !this.layer) return;
    const icon = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, item)?.icon ?? "";
    const crystal = this.getObj(icon);
    const menu = UIMgr.Ins.getLayer(UILayerType.Menu);
    const { x, y } = menu.toLocal(this.layer.toWorld({ x: position.x, y: position.y + 80 }));
    Object.assign(crystal, { x, y, scale: 0.6, opacity: 0 });
    this.crystals.add(crystal);
    menu.addChild(crystal);
    const bag = UIMgr.Ins.getView("MainView")?.getElm("bag")?.toWorld();
    const goal = bag ? menu.toLocal(bag) : { x: 70, y: 70 - UIMgr.Ins.canvasSize.y / 2 };
    tween(crystal)
      .delay((0.5 + delay) / this.timeScale)
      .set({ opacity: 255 })
      .bezier(1 / this.timeScale, [{ x, y }, { x: x - 100, y: y + 200 }, goal])
      .call(() => this.removeCrystalObj(crystal))
      .start();
  }

  openAddPanel(): void {
    this.raiseCollectCoin(1, this.iconWillAdd);
  }

  closeAddPanel(): void {
    this.raiseCollectCoin(0);
  }

  putObj(node: Node): void {
    this.pool?.putNode(node);
  }

  /** The coins on the ground fly to the player's purse after `delay` seconds. */
  private collectCoin(delay: number): void {
    const coins = [...this.coins];
    if (!coins.length) return this.closeAddPanel();
    // These arrive even if the next battle clears the field.
    this.coins.clear();
    const { x, y } = UIMgr.Ins.canvasSize;
    const { right, top } = this.battleType === BattleType.EBattleTypeHangUpCompetition ? PURSES.race : PURSES.home;
    const goal = { x: x / 2 - right, y: y / 2 - top - Stage.Ins.insets.top };
    let flyingCoins = coins.length;
    for (const thrown of coins) {
      const { coin } = thrown;
      tween(coin)
        .delay((delay + random(0, 0.2)) / this.timeScale)
        .call(() => stopTweens(thrown))
        .to(0.4 / this.timeScale, { ...goal, scale: 0.8 }, { ease: ease.inSine })
        .call(() => {
          this.putObj(coin);
          flyingCoins--;
          if (!flyingCoins) this.closeAddPanel();
        })
        .start();
    }
    this.openAddPanel();
  }

  private raiseCollectCoin(...args: [isOpen: number, amount?: number]): void {
    loopOf(this.battleType)?.notify("CollectCoin", ...args);
  }

  private getObj(source: string): Node {
    const node = this.pool!.getNode(() => this.item!.instantiate());
    node.getComponent(GameSprite)!.source = source;
    return Object.assign(node, { angle: 0, opacity: 255 });
  }

  private removeCrystalObj(crystal: Node): void {
    if (this.crystals.delete(crystal)) this.putObj(crystal);
  }
}
