import { BroadcastLO } from "@/config/system";
import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { escapeRichText } from "@/engine/richText";
import { HttpMgr } from "@/extension/http/HttpMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import type { SChatMsg_Chat_S2C } from "@/proxy/proto/ChatProto";
import { SystemMessageShow_Common_Enum as Place } from "@/proxy/proto/CommonProto";
import { fillTemplate } from "../mail/mailText";

/** Path of the emojis' pictures, without the two-digit number at its end. */
export const EMOJI = "chat/new_ui/emoji/bq_icon_expression";
export const EmojiNum = 15;

/** Returns a player's text as rich text. Codes such as "/07" become emojis. */
export function textFlowOf(content: string, color = "ffffff"): string {
  const pictureOf = (code: string, face: string): string =>
    Number(face) > EmojiNum ? code : `<img src='${EMOJI}${face}' width=26 height=26/>`;
  return outlined(escapeRichText(content).replace(/\/(0[1-9]|[1-9]\d)/g, pictureOf), color);
}

const outlined = (text: string, color: string): string => `<outline color=#000000 width=2><color=#${color}>${text}</color></outline>`;

/** Returns a message as rich text. For news, `content` holds the values for their template. */
export function textFlowOfMessage({ broadcastId = 0, content = "" }: SChatMsg_Chat_S2C): string {
  const news = BroadcastLO.get(broadcastId);
  return news ? outlined(fillTemplate(news.content, content), "ffe9a8") : textFlowOf(content);
}

/** Whether the main screen's ticker shows the message. Other news only appear in the chat. */
export function isShownAtHome({ broadcastId = 0 }: SChatMsg_Chat_S2C): boolean {
  const news = BroadcastLO.get(broadcastId);
  return !!news && news.show !== (Place.ChatChannel as number);
}

type Checked<T> = (error: Error | null, passed: boolean, text: string, args: T) => void;

/** Checks a text with the word service, if there is one. For a refused text, `done` gets the cleaned one. */
export function sensitiveCheck<T>(text: string, done: Checked<T>, args: T): void {
  const service = SDKMgr.Ins.getPerformConfig(PerformType.ChatDetect, "");
  if (!service) return done(null, true, text, args);
  let address: string;
  try {
    address = atob(service);
  } catch (error) {
    LogMgr.logError("the address of the word service isn't Base64", service);
    return done(error as Error, false, text, args);
  }
  HttpMgr.Ins.get(`${address}&f=${encodeURIComponent(text)}`, (error, answer) => {
    // Without the service, the answer is empty or a web page.
    const isMissing = /^\s*(<!doctype|<html|$)/i.test(answer);
    const answerError = isMissing ? new Error("no answer of the word service") : null;
    const passed = answer === "TRUE";
    done(error ?? answerError, passed, passed ? text : answer, args);
  });
}
