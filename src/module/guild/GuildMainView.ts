import { GuildTranscriptLO } from "@/config/guild";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { bossLife } from "@/rules/guild";
import { ownRows } from "@/rules/rows";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { bossFigure } from "./bossFigure";
import { GuildCard } from "./GuildCard";
import { GuildChatView } from "./GuildChatView";
import { GuildModuleEventType as Event, guildPorts } from "./GuildModule";
import { GuildBaseView } from "./guildScreens";

/** Features that transform heroes, toys and treasures. */
const TRANSFORMS = [Feature.HeroTransform, Feature.HeroArtifactUpSection, Feature.MagicalReform];

/** Main screen of the player's guild, with buttons to its features, its boss and its chat. */
@RefClass
export class GuildMainView extends bind(GuildBaseView, {
  card: GuildCard,
  resourceBar: ResourceBarComponent,
  build_kxzx: GameButton,
  build_xljd: GameButton,
  build_hytx: GameButton,
  build_ghz: GameButton,
  build_gsp: GameButton,
  btnTransform: GameButton,
  guildFortressEntry: GameButton,
  redEnvelopeBtn: GameButton,
  redEnvelopeNum: GameLabel,
  boss_plate: Node,
  boss_model: HeroDynamicModel,
  boss_name_lb: GameLabel,
  blood_pro: commonProgressBar,
  boss_stage_lb: GameLabel,
  chat: Node,
}) {
  override skinName = "guild/prefabs/view/guildMainView";
  override isOpaque = true;
  private readonly chat = new GuildChatView();

  override init(): void {
    this.chat.init(this.ui.chat);
    this.chat.initRunData({ channel: Channel.EChatChannelTypeGuild, isNeedRp: false, isCacheCurChannelType: false });
  }

  override addEvents(): void {
    const { ui, _module } = this;
    const { GuildManager, GuildSkill, GuildBoss, GuildWar, GuildTransformEntrance, GuildFortress, GuildRedEnvelope } = NoticeType;
    this.onPress(ui.build_kxzx, () => openScreen("GuildManagerCenterView"));
    this.onPress(ui.build_xljd, () => openScreen("GuildTrainingCenterView"));
    this.onPress(ui.build_hytx, () => openScreen("GuildTranscriptMainView"));
    this.onPress(ui.build_ghz, guildPorts.openWar);
    this.onPress(ui.build_gsp, () => openScreen("GuildLogView"));
    this.onPress(ui.btnTransform, () => openScreen("TransformMainView"));
    this.onPress(ui.guildFortressEntry, () => JumpMgr.Ins.jumpTo(Feature.GuildFortress));
    this.onPress(ui.redEnvelopeBtn, () => openScreen("GuildRedEnvelopeView", { activityCode: _module.redEnvelopeActCode }));
    const addDot = (noticeType: number, node: Node): void =>
      this.undo(NoticeMgr.Ins.addNoticeListener(noticeType, node, { x: node.width / 2 - 26, y: node.height / 2 - 34 }));
    addDot(GuildManager, ui.build_kxzx.node);
    addDot(GuildSkill, ui.build_xljd.node);
    addDot(GuildBoss, ui.boss_plate);
    addDot(GuildWar, ui.build_ghz.node);
    addDot(GuildTransformEntrance, ui.btnTransform.node);
    addDot(GuildFortress, ui.guildFortressEntry.node);
    addDot(GuildRedEnvelope, ui.redEnvelopeBtn.node);
    this.chat.show();
    this.undo(() => this.chat.dispose());
    this.listen(_module, [Event.GuildTranscriptInfoUpdate, Event.GuildTranscriptBossInfoUpdate], this.showBoss);
    this.listen(_module, Event.GuildDetailUpdate, this.updateView);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, this.showPackets);
  }

  override updateView(): void {
    const { card, resourceBar, guildFortressEntry, build_ghz, btnTransform } = this.ui;
    const { guild } = this._module.playerGuildDetail ?? {};
    if (guild) card.data = guild;
    resourceBar.setData({ data: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDevote, false]] });
    guildFortressEntry.node.active = UnlockMgr.Ins.checkPass(Feature.GuildFortress).allow;
    build_ghz.node.active = UnlockMgr.Ins.checkPass(Feature.GuildWar).allow;
    btnTransform.node.active = TRANSFORMS.some((id) => UnlockMgr.Ins.checkPass(id).allow);
    this.showPackets();
    this.showBoss();
  }

  private showPackets(): void {
    const { redEnvelopeBtn, redEnvelopeNum } = this.ui;
    const count = this._module.getRedEnvelopeNum();
    redEnvelopeBtn.node.active = count > 0 && !!this._module.getRedEnvelopePlayerId();
    redEnvelopeNum.string = i18n`可领取:${count}份`;
  }

  /** Shows the current boss, or the last one if all are defeated. */
  private showBoss(): void {
    const { boss_model, boss_name_lb, blood_pro, boss_stage_lb } = this.ui;
    const { getCurBossCfg, guildTranscriptInfo } = this._module;
    const boss = getCurBossCfg ?? GuildTranscriptLO.get(guildTranscriptInfo?.killedId ?? 0);
    if (!boss) return;
    const { creep, name } = bossFigure(boss);
    boss_model.code = creep?.code ?? 0;
    boss_name_lb.string = name;
    boss_stage_lb.string = i18n`第${boss.id}关`;
    blood_pro.init(this._module.bossLifeLeft, bossLife(boss, ownRows));
  }
}
