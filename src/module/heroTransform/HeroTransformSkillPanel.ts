import { pop } from "@/component/effects/pop";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { isTalentOpen } from "@/rules/heroTransform";
import { askFirst } from "../common/CommonTipsDialog";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { HeroTransformEventType, HeroTransformModule } from "./HeroTransformModule";
import { HeroTransformUtil, NUMERALS } from "./HeroTransformUtil";

export enum HeroTransformSkillState {
  None,
  Lock,
  OtherChooseed,
  CanChoose,
  Chosen,
}

const State = HeroTransformSkillState;

interface Row {
  heroUuid: string;
  section: number;
  leftCode: number;
  rightCode: number;
  leftState: HeroTransformSkillState;
  rightState: HeroTransformSkillState;
  choose(code: number): void;
}

const hasState = ({ leftState, rightState }: Row, state: HeroTransformSkillState): boolean => leftState === state || rightState === state;

/** Offers one of two talents for each section of a transformation. */
@RefClass
export class HeroTransformSkillPanel extends bind(BasePanel, {
  rows: ListView,
  resetting: Node,
  resourceBar: ResourceBarComponent,
  btn_reset: CommonButtonComponent,
}) {
  static override readonly demo = () => ({ heroUuid: HeroModule.Ins.getHeroBySubType(1009)?.uuid });

  override skinName = "heroTransform/prefabs/heroTransformSkillPanel";
  /** Another player's hero, only for viewing. */
  private viewedHero: Hero | undefined;
  private heroUuid = "";

  override addEvents(): void {
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.draw);
    this.listen(HeroTransformModule.Ins, HeroTransformEventType.TransformBuffReset, this.draw);
    this.onPress(this.ui.btn_reset, this.reset);
  }

  private get resetCosts(): Triple[] {
    return ConfigMgr.getConstJson<Triple[]>("ResetTransformBuffCosts") ?? [];
  }

  override updateView({ heroUuid = "", hero }: { heroUuid?: string; hero?: Hero } = {}): void {
    this.ui.resourceBar.data = { data: this.resetCosts.map(([type, code]) => [type, code]) };
    this.heroUuid = heroUuid;
    this.viewedHero = hero;
    this.draw();
  }

  private get hero(): Hero {
    return this.viewedHero ?? HeroModule.Ins.getHero(this.heroUuid) ?? {};
  }

  private draw(): void {
    const { uuid: heroUuid = "", code = 0, transformLevel, transformBuffList } = this.hero;
    const chosenCodes = [...(transformBuffList ?? [])];
    const choose = (talent: number): void => {
      TransformHeroProxy.Ins.ChooseTransformBuffRequest({ uuid: heroUuid, code: talent });
    };
    const pairs = HeroTransformUtil.getHeroTransformSkillList(code) ?? [];
    this.ui.rows.dataProvider = pairs.map(([leftCode, rightCode], section): Row => {
      const hasChosen = chosenCodes.includes(leftCode) || chosenCodes.includes(rightCode);
      const stateOf = (talent: number): HeroTransformSkillState => {
        if (!isTalentOpen(section, transformLevel)) return State.Lock;
        if (hasChosen) return chosenCodes.includes(talent) ? State.Chosen : State.OtherChooseed;
        // Only its owner can choose.
        return this.viewedHero ? State.OtherChooseed : State.CanChoose;
      };
      return { heroUuid, section, leftCode, rightCode, leftState: stateOf(leftCode), rightState: stateOf(rightCode), choose };
    });
    this.ui.resetting.active = !this.viewedHero && chosenCodes.length > 0;
  }

  private reset(): void {
    const isDue = (): boolean => this.ui.resetting.active;
    askFirst({ costTips: i18n("重新选择全部天赋"), cost: this.resetCosts, isDue }, () =>
      TransformHeroProxy.Ins.ResetTransformHeroBuffRequest({ uuid: this.heroUuid }),
    );
  }
}

/** One of the two talents in a row. */
@RefClass
export class HeroTransformTalent extends bind(BaseComponent, {
  plate: GameSprite,
  icon: GameSprite,
  lb_name: GameLabel,
  lb_does: GameLabel,
  lock: Node,
  glow: GameSpine,
  flash: GameSpine,
}) {
  private code = 0;
  private state = State.None;

  /** An interrupted flash has to be drawn again. */
  override onDisable(): void {
    this.state = State.None;
  }

  /** Skips an unchanged state, so that its glow isn't restarted. */
  show(code: number, state: HeroTransformSkillState): void {
    if (code === this.code && state === this.state) return;
    Object.assign(this, { code, state });
    const { plate, icon, lb_name, lb_does, lock, glow, flash } = this.ui;
    const skill = SkillBaseLO.get(code);
    icon.source = skill ? ResPathUtils.getShuzhiPath(skill.iconName) : "";
    lb_name.string = skill?.name ?? "";
    lb_does.string = skill?.desc ?? "";
    lb_name.node.opacity = state >= State.CanChoose ? 255 : 130;
    plate.source = `heroTransform/new_ui/talent_${state === State.Chosen ? "on" : "off"}`;
    lock.active = state === State.Lock;
    flash.node.active = false;
    UIUtils.setGrey(icon.node, state < State.CanChoose);
    glow.node.active = state >= State.CanChoose;
    glow.repeat(state === State.Chosen ? "ui_tianfushu_changliang" : "ui_tianfushu_dianji");
  }

  get isFlashing(): boolean {
    return this.ui.flash.node.active;
  }

  /** Plays the flash, then the glow. Returns a function that stops it. */
  activate(done: () => void): () => void {
    const { icon, glow, flash } = this.ui;
    pop(icon.node, 1);
    glow.node.active = false;
    return showOnce(flash, "ui_tianfushu_jihuo", () => {
      glow.node.active = true;
      done();
    });
  }
}

@RefClass
export class HeroTransformSkillPanelItem extends bind(BaseComponent<Row>, {
  left: HeroTransformTalent,
  right: HeroTransformTalent,
  leftWire: GameSprite,
  rightWire: GameSprite,
  midLine: Node,
  lb_section: GameLabel,
  locked: Node,
  lb_locked: GameLabel,
}) {
  private shownRow: Row | undefined;

  override onEnable(): void {
    const { left, right } = this.ui;
    this.onPress(left, () => this.tap(this.data.leftCode, this.data.leftState));
    this.onPress(right, () => this.tap(this.data.rightCode, this.data.rightState));
  }

  override setData(row: Row): void {
    super.setData(row);
    const before = this.shownRow;
    this.shownRow = row;
    const { left, right, leftWire, rightWire, midLine, lb_section, locked, lb_locked } = this.ui;
    lb_section.string = NUMERALS[row.section]!;
    locked.active = hasState(row, State.Lock);
    lb_locked.string = i18n`完成第${row.section + 1}阶段后开启`;
    left.show(row.leftCode, row.leftState);
    right.show(row.rightCode, row.rightState);
    leftWire.source = `heroTransform/new_ui/wire_${row.leftState === State.Chosen ? "on" : "off"}`;
    rightWire.source = `heroTransform/new_ui/wire_${row.rightState === State.Chosen ? "on" : "off"}`;
    const hasChosen = hasState(row, State.Chosen);
    const isNew = hasChosen && before?.heroUuid === row.heroUuid && hasState(before, State.CanChoose);
    if (isNew) this.doUpSectionAnim(row.leftState === State.Chosen ? row.leftCode : row.rightCode);
    // The line leads on once the chosen talent has flashed.
    midLine.active = hasChosen && row.section < NUMERALS.length - 1 && !left.isFlashing && !right.isFlashing;
  }

  doUpSectionAnim(code: number): void {
    const side = code === this.data.leftCode ? this.ui.left : this.ui.right;
    this.undo(side.activate(() => {
      this.setData(this.data);
      HeroTransformModule.Ins.dispatchEvent(HeroTransformEventType.ChooseSkillAnimDone);
    }));
  }

  private tap(code: number, state: HeroTransformSkillState): void {
    if (state === State.CanChoose) return this.data.choose(code);
    const { desc = "" } = SkillBaseLO.get(code) ?? {};
    PopMgr.Ins.show(state === State.Lock ? i18n`完成第${this.data.section + 1}阶段后开启：${desc}` : desc);
  }
}
