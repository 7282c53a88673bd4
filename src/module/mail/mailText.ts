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
/** Without attachments, some servers send an empty list, others none. */
export const listsAttachments = ({ attachs }: MailInfo_Mail_S2C): boolean => !!readList(attachs);

/** Text stored in the mail itself. */
export const ownText = ({ content = "" }: MailInfo_Mail_S2C): string =>
  String(jsonList<unknown>(content.replaceAll("&#039;", "'").replace(/\\+'/g, "'"))[0] ?? "");

/** Index of the bracket that closes the one at `start`, or -1. */
function closingIndex(text: string, start: number, [open, close]: string): number {
  let depth = 0;
  for (let i = start; i < text.length; i++) {
    if (text[i] === open) depth++;
    else if (text[i] === close && !--depth) return i;
  }
  return -1;
}

/** Turns "[text] … (address)" into a link. Players' texts are escaped, and their links show the address. */
function withLinks(text: string, isPlayers: boolean): string {
  const show = isPlayers ? escapeRichText : (part: string): string => part;
  const start = text.search(/(?<!!)\[/);
  const end = start < 0 ? -1 : closingIndex(text, start, "[]");
  const from = end < 0 ? -1 : text.indexOf("(", end);
  const to = from < 0 ? -1 : closingIndex(text, from, "()");
  if (to < 0) return show(text);
  const address = text.slice(from + 1, to);
  const label = isPlayers ? escapeRichText(address) : text.slice(start + 1, end);
  const link = `<u><color=79CEFF><on click='openURL' param='${escapeRichText(JSON.stringify(address))}'>${label}</on></color></u>`;
  return show(text.slice(0, start)) + link + withLinks(text.slice(end + 1, from) + text.slice(to + 1), isPlayers);
}

type MailValue =
  | [Value.EMailValueTypeText, string]
  | [Value.EMailValueTypeCode, Triple[]]
  | [Value.EMailValueTypeCommon, [string, number, Entity]];

type NameOf = (value: string) => string;
/** By kind of mail, names for the numbers in its text. */
export const mailNames = lasting(new Map<Kind, NameOf>());

function write([kind, value]: MailValue, named: NameOf = String): string {
  const nameOf = (type: number, code: number): string => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.name ?? "";
  switch (kind) {
    case Value.EMailValueTypeText:
      return ` ${escapeRichText(named(value))}`;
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

/** A mail as rich text. */
export function contentText(kind: number, propertys: string, own: string): string {
  const config = MailLO.get(kind);
  if (!config || !propertys) {
    LogMgr.logError("mail", config ? `propertys解析错误： ${propertys}` : `未找到 key=${kind} 邮件配置`);
    return "";
  }
  const template = EncodeUtils.decodeWebStr(WITH_TEXT.includes(kind) ? own : config.content);
  return fillTemplate(withLinks(template, (kind as Kind) === Kind.EMailTypePersonalMessage), propertys, mailNames.get(kind));
}

/** Fills in a template; each value replaces only its first placeholder. */
export function fillTemplate(template: string, json: string, named?: NameOf): string {
  const values = jsonList<MailValue | null>(json);
  const done = new Set<string>();
  return template.replace(/\$\{(\d+)\}/g, (place, index: string) => {
    if (done.has(index) || Number(index) >= values.length) return place;
    done.add(index);
    const value = values[Number(index)];
    return value ? write(value, named) : "";
  });
}
