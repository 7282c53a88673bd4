import { SkillBaseLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EditBox } from "@/engine/components/EditBox";
import { Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import { type Entity, fighterInfo, heroEntity } from "@/rules/battle/entities";
import { actionsOf, resolveBattle } from "@/rules/battle/rounds";
import { ownRows } from "@/rules/rows";
import { strength } from "@/rules/strength";
import { BattleScene } from "./BattleScene";
import { SkillBTDataLoader, SkillBTDataLoaderEventType } from "./SkillBTDataLoader";
import { teamRecords } from "./utils/entityRecords";
import { BattleData } from "./vos/BattleData";
import { BattleResVo } from "./vos/BattleResVo";
import { BattleVo } from "./vos/BattleVo";

const BATTLE = "debug";
const ENEMY = 41004001;
/** Seconds between two casts. */
const PAUSE = 0.6;
const RATES = { lowest: 0.1, highest: 2 };

/** The settings used last. */
@RefClass
class BattleDebugCacheVo {
  player = "41000001";
  enemy = "3";
  rate = "1";
  dermaCode = "";
  skillID = "";
  effectID = "";
  replay = true;
}

/** Input box of each setting. */
const FIELDS = {
  player: "playerCode", enemy: "enemyNum", rate: "rateText", dermaCode: "dermaCode", skillID: "skillID", effectID: "effectID",
} as const;
const CACHE = "BattleDebugCacheVo";

/** Tries the skills of a hero, without a server. */
@RefClass
export class BattleDebug extends bind(BaseComponent, {
  playerCode: EditBox,
  dermaCode: EditBox,
  enemyNum: EditBox,
  skillID: EditBox,
  effectID: EditBox,
  rateText: EditBox,
  /** Fights again and again. */
  replace: Toggle,
  log_label: GameLabel,
  log_label_2: GameLabel,
  render: BattleScene,
}) {
  private readonly cache = Object.assign(new BattleDebugCacheVo(), UserCacheMgr.Ins.getGlobalData<BattleDebugCacheVo>(CACHE));
  private entities: Entity[] = [];
  /** The latest settings, as text. */
  private settings = "";
  private remainingPause = 0;
  private turn = 0;
  /** The latest settings haven't been played yet. */
  private isUnplayed = false;

  override onEnable(): void {
    for (const [name, box] of Object.entries(FIELDS)) this.ui[box].string = this.cache[name as keyof typeof FIELDS];
    this.ui.replace.isChecked = this.cache.replay;
    this.listen(SkillBTDataLoader.Ins, SkillBTDataLoaderEventType.Loaded, () => (this.settings = ""));
    SkillBTDataLoader.Ins.loadConfig(ResPathUtils.getSkillPath("data"));
  }

  override update(dt: number): void {
    const { ui, cache } = this;
    for (const [name, box] of Object.entries(FIELDS)) cache[name as keyof typeof FIELDS] = ui[box].string;
    cache.replay = ui.replace.isChecked;
    if (JSON.stringify(cache) !== this.settings) {
      this.settings = JSON.stringify(cache);
      UserCacheMgr.Ins.saveGlobalData(CACHE, cache);
      this.procressBattle();
    }
    if (!ui.render.isReady || !ui.render.isDone || !(this.isUnplayed || cache.replay)) return;
    this.remainingPause -= dt;
    if (this.remainingPause > 0) return;
    this.remainingPause = PAUSE;
    this.isUnplayed = false;
    this.cast();
  }

  override log(text: unknown): void {
    this.ui.log_label.string = String(text);
  }

  /** Returns the hero to try, or undefined if the code is wrong. */
  private createCamp1(): Entity | undefined {
    const text = this.cache.player;
    const code = Number(text);
    this.log("");
    if (!code) this.log(`单位id有误:${text},请写入数字`);
    else if (!HeroLO.get(code)) this.log(`单位id有误:${text},请检查配置`);
    else return this.entity(code, Side.EBattleSideAttack, 1, Number(this.cache.dermaCode) || 0);
    return undefined;
  }

  private entity(code: number, side: Side, pos: number, dermaCode = 0): Entity {
    const { attr, skillList } = strength({ code, level: 1 }, {}, ownRows);
    return heroEntity({ code, level: 1, pos, dermaCode: AvatarLO.get(dermaCode) ? dermaCode : 0, attr, skillList }, side, ownRows);
  }

  private procressBattle(): void {
    const { render } = this.ui;
    const hero = this.createCamp1();
    render.skip();
    this.isUnplayed = !!hero;
    if (!hero) return;
    const count = Math.min(Math.max(Number(this.cache.enemy) || 1, 1), 5);
    const enemies = Array.from({ length: count }, (_, i) => this.entity(ENEMY, Side.EBattleSideDefence, i + 1));
    this.entities = [hero, ...enemies];
    const sentTeams = [[hero], enemies].map((entities, i) => ({ camp: i + 1, entities: List.of(entities as never[]) }));
    const battle = new BattleVo({ info: { uuid: BATTLE }, battleType: BattleType.EBattleTypeTest, teams: List.of(sentTeams) });
    const { teams, members } = teamRecords(battle);
    for (const member of members) member.pos = { ...member.initPos };
    const data = Object.assign(new BattleData(), {
      uuid: BATTLE, battleType: BattleType.EBattleTypeTest, posConfigType: BattlePosConfigType.Normal, bgPath: "battle/bg/common_bg_zjmcj1",
    });
    render.setData(battle, data, List.of(teams), List.of(members));
    const rate = Math.min(Math.max(Number(this.cache.rate) || 1, RATES.lowest), RATES.highest);
    render.setTimeScale(rate);
  }

  /** Casts the entered skill, or the hero's skills in turn. */
  private cast(): void {
    const [hero, ...enemies] = this.entities;
    if (!hero) return;
    const skill = Number(this.cache.skillID) || this.nextSkill(hero);
    const fighters = [
      { ...fighterInfo({ ...hero, anger: hero.angerMax }), skills: [skill] },
      ...enemies.map((enemy) => ({ ...fighterInfo(enemy), life: 1e9, lifeMax: 1e9, skills: [] })),
    ];
    const { rounds } = resolveBattle({ rows: ownRows, seed: this.turn, maxRound: 1 }, fighters);
    const action = actionsOf(rounds[0]?.results ?? []).find(([first]) => first?.skillId === skill) ?? [];
    const effect = Number(this.cache.effectID);
    const results = action.filter(({ effectId }) => !effect || !effectId || effectId === effect);
    this.ui.log_label_2.string = `${skill} ${SkillBaseLO.get(skill)?.name ?? ""}: ${results.length - 1}`;
    this.ui.render.playAction(results.map((res, i) => Object.assign(new BattleResVo(res, this.turn * 100 + i), { battleUUID: BATTLE })));
  }

  private nextSkill({ skillIds }: Entity): number {
    const activeSkills = [...(skillIds ?? [])].filter((id) => SkillBaseLO.get(id)?.action);
    const skill = activeSkills[this.turn % activeSkills.length] ?? 0;
    this.turn++;
    return skill;
  }
}
