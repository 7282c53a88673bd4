import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Toggle } from "@/engine/components/Toggle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton, tappedButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { RichTextLabelType, RichTextUtils } from "@/extension/utils/RichTextUtils";
import { bind } from "@/extension/view/ResBase";
import type { UILayerType } from "@/extension/view/ViewEnums";
import { CostList } from "./entites/CostList";
import { openScreen } from "./openScreen";

/** The player's answer. The close button and a tap beside the question cancel, unless told otherwise. */
export enum CommonTipsAnswer {
  Cancel = 0,
  Confirm = 1,
  /** Watch an advertisement instead. */
  Ad = 3,
}

interface ButtonStyle {
  text: string;
  color: BTN_COLOR;
}

interface Line {
  text: string;
  style?: { size?: number; textColor?: string };
}

/** Texts are rich text: use `escapeRichText` for what players have typed. */
export interface CommonTipsData {
  commonTips?: string | readonly Line[];
  commonTips2?: string;
  /** For a question about a payment: the words after the price. */
  costTips?: string;
  cost?: readonly (readonly number[])[];
  /** Replaces the words before the price. */
  customTips?: string;
  titleLb?: string;
  richTextMaxWidth?: number;
  btnStyle?: { confirm?: ButtonStyle; cancel?: ButtonStyle };
  noOKBtn?: boolean;
  noCancelBtn?: boolean;
  /** Closing it gives no answer, not even Cancel. */
  closeDoneCallBack?: boolean;
  /** Taps beside the dialog don't close it. If it closes without an answer, that counts as Cancel. */
  clickBtnClose?: boolean;
  /** Offers to silence the question for the day, under the name `source`. */
  cb?: boolean;
  source?: string;
  /** Whether the question still applies. The dialog closes when it doesn't. */
  isDue?(): boolean;
  adConfig?: { btn_lb: string; tip: string; endTime: number; adCardTip?: string };
  clickCB?(answer: { type: CommonTipsAnswer }): void;
}

/** Asks the player to confirm something. */
@RefClass
export class CommonTipsDialog extends bind(BasePanel, {
  lb_title: GameLabel,
  lb_text: GameRichText,
  lb_tips_2: GameRichText,
  toggle: Toggle,
  ad_node: AdvButtonComponent,
  lb_adTips: GameLabel,
  btn_close: GameButton,
  btn_cancle: CommonButtonComponent,
  btn_confirm: CommonButtonComponent,
}) {
  static readonly BTN_STYLE = {
    CONFIRM: { text: "确 定", color: BTN_COLOR.YELLOW },
    CANCEL: { text: "取 消", color: BTN_COLOR.BLUE },
    GOTO: { text: "前往", color: BTN_COLOR.YELLOW },
    RECHARGE: { text: "充值", color: BTN_COLOR.YELLOW },
  };
  static readonly STORAGE_PREFIX = "CommonTipsDialog";
  static override readonly demo = (): CommonTipsData => ({
    cost: [[1, 1, 20]],
    costTips: i18n("，刷新一次商店吗"),
    cb: true,
    source: "demo",
    adConfig: { btn_lb: "(3/5)", tip: i18n("免费刷新"), endTime: 0, adCardTip: `(${i18n("购买月卡可省去观看时间")})` },
  });

  override skinName = "resources/prefabs/view/common/commonTipsDialog";
  /** Ignores the second tap of a double tap. */
  override tapDelaySeconds = 0.3;
  private question: CommonTipsData = {};
  /** The button whose tap has asked. */
  private asker: GameButton | undefined;

  /** Whether the player has confirmed the question and silenced it for today. */
  static isSilenced(source: string): boolean {
    return !!UserCacheMgr.Ins.getTodayData(CommonTipsDialog.STORAGE_PREFIX + source);
  }

  /** A question that needs an answer is loaded until it shows, and doesn't close before. */
  override onOpening({ clickBtnClose }: CommonTipsData = {}): void {
    this.isVital = !!clickBtnClose;
    this.asker = tappedButton.value;
  }

  override close(skipAnimation?: unknown): void {
    if (this.isInit || !this.isVital) super.close(skipAnimation);
  }

  override addEvents(): void {
    const { btn_close, btn_cancle, btn_confirm, ad_node } = this.ui;
    this.onPress(btn_close, this.quit);
    this.onPress(btn_cancle, () => this.answer(CommonTipsAnswer.Cancel));
    this.onPress(btn_confirm, () => {
      if (!this.closeIfOver()) this.answer(CommonTipsAnswer.Confirm);
    });
    this.onPress(ad_node.ui.btn_ad, () => this.answer(CommonTipsAnswer.Ad));
    this.every(0.5, () => this.closeIfOver());
  }

  /** Closes the dialog if its question no longer applies, and returns whether it did. */
  private closeIfOver(): boolean {
    const isOver = this.question.isDue?.() === false;
    if (isOver) this.close();
    return isOver;
  }

  override updateView(question: CommonTipsData): void {
    this.question = question;
    const { commonTips2 = "", titleLb, richTextMaxWidth = 500, btnStyle, noOKBtn, noCancelBtn, cb, source, adConfig } = question;
    const { lb_title, lb_text, lb_tips_2, toggle, ad_node, lb_adTips, btn_cancle, btn_confirm } = this.ui;
    const { CONFIRM, CANCEL } = CommonTipsDialog.BTN_STYLE;
    this.isClickMaskerToClose = !question.clickBtnClose;
    lb_title.string = titleLb ?? i18n("提 示");
    lb_text.maxWidth = richTextMaxWidth;
    lb_text.string = messageOf(question);
    UIUtils.showText(lb_tips_2, commonTips2);
    show(btn_confirm, !noOKBtn, btnStyle?.confirm ?? CONFIRM);
    show(btn_cancle, !noCancelBtn, btnStyle?.cancel ?? CANCEL);
    toggle.node.active = !!cb && !!source;
    toggle.isChecked = false;
    ad_node.node.active = !!adConfig;
    if (adConfig) ad_node.data = { label: adConfig.btn_lb, tip: adConfig.tip, nextDt: adConfig.endTime };
    UIUtils.showText(lb_adTips, adConfig?.adCardTip);
  }

  override quit(): void {
    if (this.question.closeDoneCallBack) this.close();
    else this.answer(CommonTipsAnswer.Cancel);
  }

  override perClose(): void {
    if (this.question.clickBtnClose) this.answer(CommonTipsAnswer.Cancel);
  }

  private answer(type: CommonTipsAnswer): void {
    const { question: { clickCB, source = "" }, asker } = this;
    const { toggle } = this.ui;
    if (type === CommonTipsAnswer.Confirm && toggle.node.active && toggle.isChecked) {
      UserCacheMgr.Ins.saveTodayData(CommonTipsDialog.STORAGE_PREFIX + source, true);
    }
    this.question = {};
    this.close();
    const act = (): void => clickCB?.({ type });
    // The button mustn't ask again before the server has replied.
    if (asker) asker.runAnswer(act);
    else act();
  }
}

/** Asks the player. A question that is silenced for today counts as confirmed. */
export function ask(question: CommonTipsData, layer?: UILayerType): void {
  const { cb, source, clickCB } = question;
  if (cb && source && CommonTipsDialog.isSilenced(source)) clickCB?.({ type: CommonTipsAnswer.Confirm });
  else openScreen(CommonTipsDialog, question, layer);
}

/** Asks the player, and calls `act` if they confirm. */
export function askFirst(question: string | Omit<CommonTipsData, "clickCB">, act: () => unknown, layer?: UILayerType): void {
  const data = typeof question === "string" ? { commonTips: question } : question;
  const clickCB: CommonTipsData["clickCB"] = ({ type }) => {
    if (type === CommonTipsAnswer.Confirm) act();
  };
  ask({ ...data, clickCB }, layer);
}

/** Asks before leaving a running game, and warns if that loses its progress. */
export function leaveGame(isRunning: () => boolean, leave: () => void, { losesProgress } = { losesProgress: false }): void {
  if (!isRunning()) return leave();
  const question = i18n("当前正在进行游戏，是否退出？");
  askFirst({ commonTips: losesProgress ? `${question}\n${i18n("退出后将清空游戏进度")}` : question, isDue: isRunning }, leave);
}

/** Returns icons and amounts as rich text. */
export function entitiesText(entities: Iterable<readonly number[]>): string {
  const texts = new CostList([...entities].flat()).cloneJsList().map(({ icon, num }) => {
    const amount = RichTextUtils.getText(NumberFormatUtils.formatNumStyle1(num, "x"), 28, "#ffd65c", "", "", true);
    return RichTextUtils.getImage(icon, "center", 40, 40) + amount;
  });
  return texts.join(" ");
}

function messageOf({ commonTips, costTips, cost = [], customTips }: CommonTipsData): string {
  if (commonTips === undefined || costTips !== undefined) {
    // Adds a space before `costTips`, unless it begins with punctuation.
    const wordsAfter = (costTips ?? "").replace(/^(?=\P{P})/u, " ");
    return `${customTips ?? i18n("消耗")} ${entitiesText(cost)}${wordsAfter}`;
  }
  if (typeof commonTips === "string") return commonTips;
  const lines = commonTips.map(({ text, style: { size = 28, textColor = "#ffffff" } = {} }) => {
    const { Color, Size } = RichTextLabelType;
    return RichTextUtils.decorateLabel(Color, RichTextUtils.decorateLabel(Size, text, [size]), [textColor]);
  });
  return lines.join("<br/>");
}

function show(button: CommonButtonComponent, visible: boolean, { text, color }: ButtonStyle): void {
  button.node.active = visible;
  button.string = i18n(text);
  button.color = color;
}
