import { HangUpCreepLO, HangUpLO } from "@/config/hangup";
import { HeroLO } from "@/config/hero";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleAIMode } from "@/rules/battle/BattleClientDef";
import { enemyEntity, type Entity, heroEntity } from "@/rules/battle/entities";
import { ownRows } from "@/rules/rows";
import { strength } from "@/rules/strength";
import { BattleMain } from "./BattleMain";
import { BattleModule, BattleModuleEventType } from "./BattleModule";
import { SkillBTDataLoader, SkillBTDataLoaderEventType } from "./SkillBTDataLoader";
import { BattleModuleConfig } from "./vos/BattleModuleConfig";

const CACHE = "BattleAIDebugCacheVo";
const TYPE = BattleType.EBattleTypeTest;

@RefClass
class BattleAIDebugCacheVo {
  players = "41000001,41000401,41000501";
  stage = "10";
  rate = "1";
}

/** Debug screen: heroes entered by code fight a stage's first round, which the client simulates. */
@RefClass
export class BattleAIDebug extends bind(BaseComponent, {
  playerCodes: EditBox,
  passID: EditBox,
  rateText: EditBox,
  btn_play: GameButton,
  /** Fights again and again. */
  replace: Toggle,
  log_label: GameLabel,
  battle: BattleMain,
}) {
  private readonly cache = Object.assign(new BattleAIDebugCacheVo(), UserCacheMgr.Ins.getGlobalData<BattleAIDebugCacheVo>(CACHE));
  private count = 0;

  override onEnable(): void {
    const { playerCodes, passID, rateText, btn_play, replace } = this.ui;
    playerCodes.string = this.cache.players;
    passID.string = this.cache.stage;
    rateText.string = this.cache.rate;
    this.onPress(btn_play, this.procressBattle);
    for (const box of [playerCodes, passID]) this.listen(box.node, EditEvent.Changed, this.procressBattle);
    // There are no screens here to show a result.
    BattleModule.Ins.setConfig(TYPE, Object.assign(new BattleModuleConfig(), { openResultView: () => false }));
    this.listen(BattleModule.Ins, BattleModuleEventType.OneBattleOver, () => {
      if (replace.isChecked) this.scheduleOnce(this.procressBattle, 1);
    });
    this.listen(SkillBTDataLoader.Ins, SkillBTDataLoaderEventType.Loaded, this.procressBattle);
    SkillBTDataLoader.Ins.loadConfig(ResPathUtils.getSkillPath("data"));
  }

  logText(text: string): void {
    this.ui.log_label.string = text;
  }

  procressBattle(): void {
    const { playerCodes, passID, rateText, battle } = this.ui;
    Object.assign(this.cache, { players: playerCodes.string, stage: passID.string, rate: rateText.string });
    UserCacheMgr.Ins.saveGlobalData(CACHE, this.cache);
    const codes = playerCodes.string.split(/\D+/).filter(Boolean).map(Number).slice(0, 5);
    const stage = HangUpLO.get(Number(passID.string));
    const creeps = HangUpCreepLO.get(stage?.round?.get(0) ?? 0)?.creeps;
    const unknownCode = codes.find((code) => !HeroLO.get(code));
    if (!codes.length || unknownCode) return this.logText(`没有英雄${unknownCode ?? ""}`);
    if (!stage || !creeps) return this.logText(`没有关卡${passID.string}`);
    this.logText("");
    const heroes = codes.map((code, i): Entity => {
      const { attr, skillList } = strength({ code, level: stage.id }, {}, ownRows);
      return heroEntity({ code, level: stage.id, pos: i + 1, attr, skillList }, Side.EBattleSideAttack, ownRows);
    });
    const enemies = Array.from(creeps, (code, i) => enemyEntity({ code, level: stage.id }, Side.EBattleSideDefence, i + 1, ownRows));
    const uuid = `debug${++this.count}`;
    const teams = [heroes, enemies].map((entities, i) => ({ camp: i + 1, entities: List.of(entities) }));
    BattleModule.Ins.receiveBattle({ info: { uuid }, battleType: TYPE, isValid: true, maxRound: 20, teams: List.of(teams) } as never);
    BattleModule.Ins.getBattleByUUID(uuid)!.aiMode = BattleAIMode.NORMAL;
    battle.setBattleUUID(uuid);
    battle.setTimeScale(Math.min(Math.max(Number(rateText.string) || 1, 0.1), 10));
  }
}
