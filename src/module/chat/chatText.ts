import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { escapeRichText } from "@/engine/richText";
import { HttpMgr } from "@/extension/http/HttpMgr";

export const EMOJI = "chat/new_ui/emoji/bq_icon_expression";

/** What a player has written, as it stands but for the dogs' faces: "/07" is the seventh. */
export function textFlowOf(content: string, color = "ffffff"): string {
  const picture = (_: string, face: string): string => `<img src='${EMOJI}${face}' width=26 height=26/>`;
  const text = escapeRichText(content).replace(/\/(0[1-9]|[1-9]\d)/g, picture);
  return `<outline color=#000000 width=2><color=#${color}>${text}</color></outline>`;
}

type Checked<T> = (error: Error | null, passed: boolean, text: string, args: T) => void;

/** Has the word service look at a text, where there is one; it answers with what may be said in its place. */
export function sensitiveCheck<T>(text: string, done: Checked<T>, args: T): void {
  const service = SDKMgr.Ins.getPerformConfig(PerformType.ChatDetect, "");
  if (!service) return done(null, true, text, args);
  HttpMgr.Ins.get(`${atob(service)}&f=${encodeURIComponent(text)}`, (error, answer) => {
    const fault = error ?? (/^\s*(<!doctype|<html|$)/i.test(answer) ? new Error("no answer of the word service") : null);
    const passed = answer === "TRUE";
    done(fault, passed, passed ? text : answer, args);
  });
}
