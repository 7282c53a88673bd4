import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SummonerEmojiLO } from "@/config/summoner";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BlackEffect } from "@/extension/components/BlackEffect";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";

interface Face {
  source: string;
  code: number;
  isChoose: boolean;
  isUsing: boolean;
  isActive: boolean;
  isLock: boolean;
  unlockLevel: number;
}

/** A face in the library. */
@RefClass
export class HangupTorchEmojiListLineItemCmp extends bind(BaseComponent<Face>, {
  icon: GameSprite,
  img_select: Node,
  img_using: Node,
  img_lock: Node,
  img_active: Node,
}) {
  override setData(face: Face): void {
    super.setData(face);
    const { icon, img_select, img_using, img_lock, img_active } = this.ui;
    icon.source = face.source;
    icon.getComponent(BlackEffect)!.enabled = !face.isActive;
    img_select.active = face.isChoose;
    img_using.active = face.isUsing;
    img_lock.active = face.isLock;
    img_active.active = !face.isActive && !face.isLock;
    this.getComponent(GameButton)!.enabled = !face.isChoose;
  }
}

/** All faces of the torch. A face is activated once, and its bonus is permanent. */
@RefClass
export class HangupTorchEmojiListView extends bind(BasePanel, {
  list: ListView,
  btnUse: CommonButtonComponent,
  lb_name: GameLabel,
  lb_damage: GameLabel,
  lb_ability: GameLabel,
}) {
  override skinName = "hangup/prefabs/view/hangupTorchEmojiListView";
  private chosenIndex = 0;

  override initRunData(): void {
    this.chosenIndex = Math.max(SummonerEmojiLO.rows.findIndex(({ code }) => code === wornCode()), 0);
  }

  override addEvents(): void {
    const { list, btnUse } = this.ui;
    this.onPick(list, (_face, index) => this.touchItemCallback(index));
    this.onPress(btnUse, this.onClick);
    const { EmojiChanged, EmojiActiveInfoChanged, InfoUpdate } = HangUpModuleEventType;
    this.listen(HangUpModule.Ins, [EmojiChanged, EmojiActiveInfoChanged, InfoUpdate], this.updateList);
  }

  override updateView(): void {
    this.updateList();
  }

  updateList(): void {
    const { sectionId } = HangUpModule.Ins;
    this.ui.list.dataProvider = SummonerEmojiLO.rows.map(({ code, icon, unlockLevel }, i): Face => ({
      code, unlockLevel,
      source: ResPathUtils.getShuzhiPath(icon),
      isChoose: i === this.chosenIndex,
      isUsing: code === wornCode(),
      isActive: HangUpModule.Ins.isEmojiActivated(code),
      isLock: code > 0 && sectionId <= unlockLevel,
    }));
    this.updateDescPart();
  }

  /** The code of the chosen face, 0 when there is none. */
  getTempSelectEmojiCode(): number {
    return this.face?.code ?? 0;
  }

  getEmojiElmByCode(code: number): Node | undefined {
    const { list } = this.ui;
    return list.content.node.children[(list.dataProvider as Face[]).findIndex((face) => face.code === code)];
  }

  private get face(): Face | undefined {
    return this.ui.list.dataProvider[this.chosenIndex] as Face | undefined;
  }

  /** Whether the button takes off the current face. */
  private get takesFaceOff(): boolean {
    return !!this.face && wornCode() > 0 && (this.face.isUsing || !this.face.code);
  }

  private updateDescPart(): void {
    const { face } = this;
    const { btnUse, lb_name, lb_damage, lb_ability } = this.ui;
    const row = face && SummonerEmojiLO.get(face.code);
    // Without a face there is none to take off.
    btnUse.node.active = !!face?.code || wornCode() > 0;
    btnUse.enabled = !face?.isLock;
    if (!face || !row) return;
    const [type, value] = row.buff[0] ?? [0, 0];
    lb_name.string = row.jumpName;
    lb_damage.string = `+${row.Click_damage}`;
    lb_ability.string = type ? `+${GeneralConfig.getAttrValueStr(type, value)} ${GeneralConfig.getAttrName(type)}` : i18n("无");
    const { color, text } = this.buttonLook(face);
    btnUse.color = color;
    btnUse.string = text;
  }

  private buttonLook(face: Face): { color: BTN_COLOR; text: string } {
    if (face.isLock) return { color: BTN_COLOR.GRAY, text: i18n`${face.unlockLevel}关解锁` };
    if (this.takesFaceOff) return { color: BTN_COLOR.RED, text: i18n("卸 下") };
    if (face.isActive) return { color: BTN_COLOR.YELLOW, text: i18n("使 用") };
    return { color: BTN_COLOR.GREEN, text: i18n("激 活") };
  }

  private touchItemCallback(index: number): void {
    if (index === this.chosenIndex) return;
    this.chosenIndex = index;
    this.updateList();
    HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.EmojiSelectChanged);
  }

  private onClick(): void {
    const { face } = this;
    if (!face) return;
    if (this.takesFaceOff) HangUpSystemProxy.Ins.ChangeEmojiRequest({ emoji: 0 });
    else if (!face.isActive) HangUpSystemProxy.Ins.ActivateEmojiRequest({ emoji: face.code });
    else if (face.code) HangUpSystemProxy.Ins.ChangeEmojiRequest({ emoji: face.code });
  }
}

const wornCode = (): number => HangUpModule.Ins.hangupInfo?.emoji ?? 0;
