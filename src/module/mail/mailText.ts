import { FriendCansLO } from "@/config/friend";
import { MailLO } from "@/config/system";
import type { Triple } from "@/config/table";
import { EncodeUtils } from "@/core/http/EncodeUtils";
import { escapeRichText } from "@/engine/richText";
import { lasting } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Kind, EMailValueType_Mail_Enum as Value, type MailInfo_Mail_S2C } from "@/proxy/proto/MailProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";

/** Kinds whose text comes with the mail. */
const WITH_TEXT = [Kind.EMailTypeSystem, Kind.EMailTypeReward, Kind.EMailTypePersonalMessage];

function readList<T>(text = ""): T[] | undefined {
  try {
    const value = JSON.parse(text) as unknown;
    return Array.isArray(value) ? (value as T[]) : undefined;
  } catch {
    return undefined;
  }
}

const jsonList = <T>(text?: string): T[] => readList<T>(text) ?? [];

export const attachmentsOf = ({ attachs }: MailInfo_Mail_S2C): Triple[] => jsonList(attachs);
/** Whether there's a list of attachments, even an empty one. */
export const listsAttachments = ({ attachs }: MailInfo_Mail_S2C): boolean => !!readList(attachs);

/** Text stored in the mail itself. */
export const ownText = ({ content = "" }: MailInfo_Mail_S2C): string =>
  String(jsonList<unknown>(content.replaceAll("&#039;", "'").replace(/\\+'/g, "'"))[0] ?? "");

/** Index of the bracket that closes the one at `start`, or -1. */
function closingIndex(text: string, start: number, [open, close]: string): number {
  let openBrackets = 0;
  for (let i = start; i < text.length; i++) {
    if (text[i] === open) openBrackets++;
    else if (text[i] === close) openBrackets--;
    if (!openBrackets) return i;
  }
  return -1;
}

/** Turns "[text] … (address)" into a link. Players' texts are escaped, and their links show the address. */
function withLinks(text: string, isPlayers: boolean): string {
  const asRichText = (part: string): string => (isPlayers ? escapeRichText(part) : part);
  // Indexes of the four brackets; -1 if one is missing.
  const labelStart = text.search(/(?<!!)\[/);
  const labelEnd = labelStart < 0 ? -1 : closingIndex(text, labelStart, "[]");
  const addressStart = labelEnd < 0 ? -1 : text.indexOf("(", labelEnd);
  const addressEnd = addressStart < 0 ? -1 : closingIndex(text, addressStart, "()");
  if (addressEnd < 0) return asRichText(text);
  const address = text.slice(addressStart + 1, addressEnd);
  const label = isPlayers ? escapeRichText(address) : text.slice(labelStart + 1, labelEnd);
  const link = `<u><color=79CEFF><on click='openURL' param='${escapeRichText(JSON.stringify(address))}'>${label}</on></color></u>`;
  const remainingText = text.slice(labelEnd + 1, addressStart) + text.slice(addressEnd + 1);
  return asRichText(text.slice(0, labelStart)) + link + withLinks(remainingText, isPlayers);
}

/** A value for a placeholder, with its type. */
type MailValue =
  | [Value.EMailValueTypeText, string]
  | [Value.EMailValueTypeCode, Triple[]]
  | [Value.EMailValueTypeCommon, [name: string, code: number, type: Entity]];

type ToName = (value: string) => string;
/** By kind of mail, functions that return the names for the numbers in its text. */
export const mailNames = lasting(new Map<Kind, ToName>());

/** Returns a value as rich text. */
function valueText([valueType, value]: MailValue, toName: ToName = String): string {
  const nameOf = (type: number, code: number): string => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.name ?? "";
  switch (valueType) {
    case Value.EMailValueTypeText:
      return ` ${escapeRichText(toName(value))}`;
    case Value.EMailValueTypeCode:
      return value
        .map(([type, code, num]) => {
          const color = GeneralConfig.getColorByColor(EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.color ?? 1);
          return `<color=${color}> ${nameOf(type, code)}</color> x${num}`;
        })
        .join("");
    case Value.EMailValueTypeCommon: {
      const [name, code, type] = value;
      if (type === Entity.EEntityTypePlayer) return ` ${escapeRichText(name)}`;
      // Dishes aren't items, and have their own table.
      return ` ${type === Entity.EEntityTypeCan ? (FriendCansLO.get(code)?.name ?? "") : nameOf(type, code)}`;
    }
    default:
      return "";
  }
}

/** Returns a mail's text as rich text. Only some kinds use the text that is stored in the mail. */
export function contentText(kind: number, propertys: string, storedText: string): string {
  const config = MailLO.get(kind);
  if (!config || !propertys) {
    LogMgr.logError("mail", config ? `propertys解析错误： ${propertys}` : `未找到 key=${kind} 邮件配置`);
    return "";
  }
  const template = EncodeUtils.decodeWebStr(WITH_TEXT.includes(kind) ? storedText : config.content);
  return fillTemplate(withLinks(template, (kind as Kind) === Kind.EMailTypePersonalMessage), propertys, mailNames.get(kind));
}

/** Fills in a template; each value replaces only its first placeholder. */
export function fillTemplate(template: string, json: string, toName?: ToName): string {
  const values = jsonList<MailValue | null>(json);
  const usedIndexes = new Set<string>();
  return template.replace(/\$\{(\d+)\}/g, (placeholder, index: string) => {
    if (usedIndexes.has(index) || Number(index) >= values.length) return placeholder;
    usedIndexes.add(index);
    const value = values[Number(index)];
    return value ? valueText(value, toName) : "";
  });
}
