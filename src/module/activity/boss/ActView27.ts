import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { CreepLO } from "@/config/battle";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { boss, canChallenge, type Layer, layersOf } from "@/rules/activity/boss";
import { battleKind } from "../../battle/battleKind";
import { afterBattle, awaitBattle } from "../../battle/afterBattle";
import { BattleMgr } from "../../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../../battle/BattleModule";
import { BattleModuleConfig } from "../../battle/vos/BattleModuleConfig";
import { openScreen } from "../../common/openScreen";
import { HeroModule } from "../../hero/HeroModule";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { LevelUp } from "../pass/passEntry";

const TYPE = BattleType.EBattleTypeExtremeBattle;

interface Look {
  background: string;
  /** The picture of the panel with the rewards. */
  rewards: string;
  effect?: { path: string; action: string };
  battle?: { bgPath: string; name: string };
}

const USUAL: Look = { background: "activity/new_ui/27/zdpd_bg_bosstz.jpg", rewards: "FrightChallengeRewards27" };
const HALLOWEEN: Look = { background: "activity/prefabs/views/7027/wsjh_bg_jhtz.jpg", rewards: "FrightChallengeRewards7027" };
const looks: Readonly<Record<number, Look>> = {
  [Act.ExtremeBattle]: USUAL,
  [ActCodeEnum.Act9027]: USUAL,
  [Act.HalloweenBattle]: HALLOWEEN,
  [Act.LanternExtremeBattle]: { ...HALLOWEEN, rewards: "FrightChallengeRewards" },
  [ActCodeEnum.Act10027]: { background: "activity/new_ui/10027/qwpd_bg_bosstz.jpg", rewards: "FrightChallengeRewards10027" },
  [ActCodeEnum.Act11027]: {
    background: "activity/new_ui/11027/csyc_bg_nslx.jpg", rewards: "FrightChallengeRewards11027",
    effect: { path: "activity/new_ui/27/spine/ui_nslx", action: "ui_nslx" },
    battle: { bgPath: "shuzhi/bat_bg/csyc_bg_gjzd", name: "年兽来袭" },
  },
};

/** A boss on each layer, who must be beaten to go on. */
@RefClass
export class ActView27 extends bind(ActivityBaseView<typeof boss>, {
  background: GameSprite, effect: GameSpine, model: HeroDynamicModel, lb_title: GameLabel, timeNode: Node, lb_time: GameLabel,
  lb_layer: GameLabel, lb_boss: GameLabel, killed: Node, rewardList: ListView, btn_rewards: GameButton, btn_help: GameButton,
  btn_challenge: CommonButtonComponent,
}) {
  /** Draws the page; while a battle is on its way, only once that covers it. */
  private redraw!: () => void;
  private layers: readonly Layer[] | undefined;
  /** Id of the running battle. */
  private battleId = "";
  /** The level-up of a pass, shown once the battle is over. */
  private passLevelUp: LevelUp | undefined;

  private get look(): Look {
    return looks[this.code] ?? HALLOWEEN;
  }

  override initRunData(data?: { activityCode?: number }): void {
    super.initRunData(data);
    this.layers = undefined;
    this.battleId = "";
    this.passLevelUp = undefined;
    const { background, effect, battle } = this.look;
    this.ui.background.source = background;
    this.ui.effect.node.active = !!effect;
    if (effect) {
      this.ui.effect.source = effect.path;
      this.ui.effect.repeat(effect.action);
    }
    const config = BattleModule.Ins.getConfig(TYPE);
    if (config) Object.assign(config, { bgPath: battle?.bgPath ?? new BattleModuleConfig().bgPath, name: i18n(battle?.name ?? "惊魂挑战") });
  }

  override addEvents(): void {
    super.addEvents();
    const { btn_challenge, btn_rewards, btn_help } = this.ui;
    this.onPress(btn_challenge, this.challenge);
    this.onPress(btn_help, () => this.onBtnHelpTap());
    this.onPress(btn_rewards, () => {
      openScreen("CommonRankAndRewardPanel", { configName: this.look.rewards });
    });
    this.redraw = afterBattle(this, this.show);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.UPDATA_ACT27_FIGHT_VEC, (_event, [levelUp]) => {
      this.passLevelUp = levelUp;
    });
    this.listen(BattleMgr.Ins, TYPE, (_event, [uuid]) => {
      this.battleId = uuid;
    });
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleViewClose, (_event, [{ uuid }]) => this.onBattleOver(uuid));
    this.undo(BattleMgr.Ins.onMissedBattle(TYPE, () => this.showPassLevelUp()));
    BattleMgr.Ins.onViewShow(TYPE);
    this.undo(() => BattleMgr.Ins.onViewHide(TYPE));
  }

  override draw(): void {
    // A page that has just opened is empty.
    if (this.layers) this.redraw();
    else this.show();
  }

  private show(): void {
    const { lb_title, timeNode, lb_time, lb_layer, lb_boss, model, killed, rewardList, btn_challenge } = this.ui;
    this.layers = layersOf(this) ?? this.layers;
    if (!this.layers) return this.logError(`活动数据错误，code:${this.code}`);
    this.decorateBanner(lb_title);
    this.decorateTimer(lb_time);
    timeNode.active = lb_time.node.active;
    const { beaten } = this.data;
    const isOver = beaten >= this.layers.length;
    const { id, boss: { code }, rewards } = this.layers[Math.min(beaten, this.layers.length - 1)]!;
    lb_layer.string = i18n`第${id}关`;
    lb_boss.string = HeroModule.Ins.getHeroNameFromCode(CreepLO.get(code)?.heroId ?? 0) ?? "";
    if (model.code !== code) model.code = code;
    killed.active = isOver;
    rewardList.dataProvider = GeneralConfig.convertRewardList(rewards);
    btn_challenge.node.active = !isOver;
  }

  private challenge(): void {
    const layer = this.layers?.[this.data.beaten];
    const request = layer && this.operate({ id: layer.id });
    if (request) awaitBattle(request);
  }

  private onBattleOver(uuid: string): void {
    if (!this.battleId || uuid !== this.battleId) return;
    BattleModule.Ins.setDefaultResultView(TYPE, false);
    this.showPassLevelUp();
  }

  private showPassLevelUp(): void {
    if (this.passLevelUp) openScreen("ActView123UpLevelView", this.passLevelUp, UILayerType.PopTip);
    this.passLevelUp = undefined;
  }
}

const codes = Object.keys(looks).map(Number);

activity(boss)(codes, {
  view: ActView27,
  noticeFunc: canChallenge,
  onEnterGame() {
    battleKind(TYPE, {
      name: i18n("惊魂挑战"),
      jumpFun() {
        const openCode = codes.find((code) => ActivityModule.Ins.isOpen(code));
        ActivityModule.Ins.openViewByCode(openCode ?? Act.ExtremeBattle);
      },
    });
  },
});
