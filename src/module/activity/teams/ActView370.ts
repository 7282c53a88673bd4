import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { CreepLO } from "@/config/battle";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Particle } from "@/engine/components/Particle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { TeamExpeditionProxy } from "@/proxy/proxy/TeamExpeditionProxy";
import { type Section, teamBoss } from "@/rules/activity/teams";
import { BattleMgr } from "../../battle/BattleMgr";
import { BattleShellController, type IBattleShellView } from "../../battle/BattleShellController";
import { openScreen } from "../../common/openScreen";
import { HeroModule } from "../../hero/HeroModule";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { TeamBlock } from "../../TeamExpeditionModule/TeamBlock";
import {
  TeamExpeditionModule, TeamExpeditionModuleEventType as Event, TeamPlayerState,
} from "../../TeamExpeditionModule/TeamExpeditionModule";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { hasTeamDot, updateOnTeamChange } from "./teamEntry";

const TYPE = Type.TeamBoss;
const BATTLE = BattleType.EBattleTypeTeamExpedition;
interface Look {
  title: string;
  titleColor?: string;
  picture: string;
  /** What drifts through the air. */
  air?: string;
}

/** By activity code. Other codes use the first entry. */
const LOOKS: Readonly<Record<number, Look>> = {
  [Act.TeamBoss]: { title: "组队挑战", picture: "activity/new_ui/370/moonlit" },
  1370: { title: "酷暑挑战", titleColor: "#fc946b", picture: "activity/new_ui/10027/qwpd_bg_bosstz.jpg" },
  2370: { title: "鹊桥挑战", picture: "activity/new_ui/370/bridge", air: "shuzhi/background/chapter_11_air" },
};

interface SectionReward {
  section: Section;
  isGot: boolean;
  canGot: boolean;
  callback(id: number): void;
}

/** A section's rewards, for everybody who has passed it. */
@RefClass
export class ActView370RewardItemComp extends bind(BaseComponent<SectionReward>, {
  rankLb: GameLabel, rewList: ListView, imgWancheng: Node, btn_get: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_get, () => this.data.callback(this.data.section.id));
  }

  override setData(reward: SectionReward): void {
    super.setData(reward);
    const { rankLb, rewList, imgWancheng, btn_get } = this.ui;
    const { section: { id, rewards }, isGot, canGot } = reward;
    rankLb.string = i18n`第${id}关`;
    rewList.dataProvider = GeneralConfig.convertRewardList(rewards);
    imgWancheng.active = isGot;
    btn_get.node.active = !isGot;
    btn_get.string = canGot ? i18n("领取") : i18n("未通关");
    btn_get.color = canGot ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
  }
}

@RefClass
export class ActView370RewardView extends bind(BasePanel, { list: ListView }) {
  static override readonly demo = (): SectionReward[] =>
    [1, 2, 3].map((id) => (
      { section: { id, level: 1, enemies: [], rewards: [[1, 1, 30]] }, isGot: id === 1, canGot: id < 3, callback() {} }
    ));
  override skinName = "activity/prefabs/views/teamAct/370/ActView370RewardView";

  override updateView(rewards: SectionReward[]): void {
    this.ui.list.dataProvider = rewards;
  }
}

/** A team fights from one boss to the next. */
@RefClass
export class ActView370 extends bind(ActivityBaseView<typeof teamBoss>, {
  ground: GameSprite, air: Particle, lb_title: GameLabel, lb_time: GameLabel, lb_layer: GameLabel, lb_boss: GameLabel, lb_power: GameLabel,
  model: HeroDynamicModel, killed: Node, btn_rewards: GameButton, btn_help: GameButton, btn_challenge: CommonButtonComponent,
  block: TeamBlock, battleLayer: Node,
}) implements IBattleShellView {
  override skinName = "activity/prefabs/views/teamAct/370/ActView370";
  private readonly shell = new BattleShellController(BattleMgr.Ins.getRuntime(BATTLE));

  override addEvents(): void {
    super.addEvents();
    const { btn_rewards, btn_help, btn_challenge, battleLayer } = this.ui;
    this.onPress(btn_challenge, this.challenge);
    this.onPress(btn_help, () => this.onBtnHelpTap());
    this.onPress(btn_rewards, () => openScreen(ActView370RewardView, this.rewards));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.TeamBossReward, btn_rewards.node, { x: 34, y: 34, scale: 0.7 }));
    this.listen(TeamExpeditionModule.Ins, Event.BATTLE_START, () => {
      if (this.shell.isFocus) this.shell.start();
      else this.shell.link(this, battleLayer);
    });
    const stop = (): void => this.shell.unlink(this, BattleMgr.Ins.liveRoot);
    this.listen(TeamExpeditionModule.Ins, Event.BATTLE_END, stop);
    battleLayer.active = false;
    if (!this.shell.isFocus && BattleMgr.Ins.getRuntime(BATTLE).hasBattle()) this.shell.link(this, battleLayer);
    this.undo(stop);
  }

  onStartLoadResources(): void {}
  onFinishLoadResources(): void {}

  onBattleFrameShow(): void {
    this.ui.battleLayer.active = true;
  }

  onBattleFrameHide(): void {
    this.ui.battleLayer.active = false;
  }

  override onClose(): void {
    this.shell.clear(false);
  }

  /** Sections passed by the team, or by a player without one. */
  private get passed(): number {
    const { sectionId = 0, teamInfo } = TeamExpeditionModule.Ins.getTeamInfo(TYPE) ?? {};
    return teamInfo?.team ? (teamInfo.sectionId ?? 0) : sectionId;
  }

  override draw(): void {
    const { ground, air, lb_title, lb_time, lb_layer, lb_boss, lb_power, model, killed, btn_challenge, block } = this.ui;
    const { passed, config } = this;
    const look = LOOKS[this.code] ?? LOOKS[Act.TeamBoss]!;
    const title = i18n(look.title);
    ground.source = look.picture;
    air.node.active = !!look.air;
    air.source = look.air ?? "";
    lb_title.string = title;
    lb_title.node.color = parseColor(look.titleColor ?? "#ffffff");
    this.decorateTimer(lb_time);
    block.data = { teamType: TYPE, TeamChallengeTitleStr: title };
    const isOver = passed >= config.length;
    const { id, enemies } = config[Math.min(passed, config.length - 1)]!;
    killed.active = isOver;
    lb_layer.string = i18n`当前层数：${id}/${config.length}`;
    const { code: bossCode = 0 } = enemies.findLast(({ isBoss }) => isBoss) ?? enemies[0] ?? {};
    const bossName = HeroModule.Ins.getHeroNameFromCode(CreepLO.get(bossCode)?.heroId ?? 0);
    if (bossCode && bossName) {
      lb_boss.string = i18n`Boss.${bossName}`;
      if (model.code !== bossCode) model.code = bossCode;
    }
    const members = [...(TeamExpeditionModule.Ins.getTeamInfo(TYPE)?.teamInfo?.team?.members ?? [])];
    const power = members.reduce((sum, { baseInfo }) => sum + (baseInfo?.fightCap ?? 0), 0);
    lb_power.node.active = members.length > 0;
    lb_power.string = i18n("队伍战力:") + NumberFormatUtils.formatNumStyle1(power);
    const isCaptain = TeamExpeditionModule.Ins.getSelfState(TYPE) === TeamPlayerState.captain;
    btn_challenge.string = isOver ? i18n("挑战完毕") : i18n("挑战");
    btn_challenge.color = isCaptain && !isOver ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    UIMgr.Ins.updateView(ActView370RewardView, this.rewards);
  }

  private challenge(): void {
    const { passed, config, data: { currentId: ownNextId } } = this;
    if (ownNextId > config.length) return PopMgr.Ins.show(i18n("已通关"));
    if (TeamExpeditionModule.Ins.getSelfState(TYPE) !== TeamPlayerState.captain) {
      return PopMgr.Ins.addMidMsg(i18n("只有队长才可以进行挑战"));
    }
    if (passed >= config.length) return PopMgr.Ins.addMidMsg(i18n("挑战完毕"));
    TeamExpeditionProxy.Ins.ChallengeRequest({ sectionId: passed + 1 });
  }

  /** The sections' rewards, unclaimed ones first. */
  private get rewards(): SectionReward[] {
    const { sectionId = 0, targeted } = TeamExpeditionModule.Ins.getTeamInfo(TYPE) ?? {};
    const claimedIds = [...(targeted ?? [])];
    const callback = (id: number): void => void TeamExpeditionProxy.Ins.GetTeamExpeditionRewardsRequest({ sectionId: id });
    const rewards = this.config.map((section): SectionReward => (
      { section, isGot: claimedIds.includes(section.id), canGot: sectionId >= section.id, callback }
    ));
    return rewards.sort((a, b) => Number(a.isGot) - Number(b.isGot));
  }
}

const CODES = [Act.TeamBoss, 1370, 2370];

/** Whether the player can claim a section's reward. */
function hasReward(): boolean {
  const openCode = CODES.find((code) => ActivityModule.Ins.isOpen(code)) ?? 0;
  const { sectionId = 0, targeted } = TeamExpeditionModule.Ins.getTeamInfo(TYPE) ?? {};
  const claimedIds = [...(targeted ?? [])];
  const sections = ActivityModule.Ins.configOf(openCode, teamBoss) ?? [];
  return sections.some(({ id }) => sectionId >= id && !claimedIds.includes(id));
}

activity(teamBoss)(CODES, {
  view: ActView370,
  noticeFunc: () => hasTeamDot(TYPE) || hasReward(),
  onEnterGame() {
    NoticeMgr.Ins.registerCB(NoticeType.TeamBossReward, hasReward);
    updateOnTeamChange(TYPE, CODES);
  },
});
