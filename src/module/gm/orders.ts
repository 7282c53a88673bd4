import type { Triple } from "@/config/table";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { type Field, type MessageClass, PBType, PFType } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TestProto, type TestReply } from "@/proxy/proto/TestProto";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { command, number, text } from "./command";

type Requests = { [K in keyof typeof TestProto as K extends `${infer Name}_Test_C2S` ? Name : never]: true };

/** Reloads the data of all features from the server, as after a reconnect. */
export function reloadData(): void {
  LoginGameProxy.Ins.GetLoginGameCommonInfoRequest({}, [
    (data) => {
      SocketMgr.Ins.markHeldAsApplied();
      ModuleMgr.Ins.reenterGame(data);
    },
  ]);
}

/** Sends a developers' order by name, with its parameters. */
export function order(cmd: string, extra?: string | object, done?: (reply: TestReply) => void): SentRequest {
  LogMgr.log("执行外挂", cmd, extra);
  return TestProxy.Ins.MakeTestOperRequest({ cmd, extra: typeof extra === "object" ? JSON.stringify(extra) : extra }, [done]);
}

export const addRewards = (rewards: readonly Triple[]): SentRequest => order("AddRewards", { rewards: JSON.stringify(rewards) });

/** Adds a developers' request to the console, with an input for each of its fields. Afterwards all data is reloaded. */
export function orderCommand(name: keyof Requests): void {
  const { fields } = TestProto[`${name}_Test_C2S`] as MessageClass;
  const readers = Object.entries(fields).map(([key, field]) => [key, isNumber(field) ? number : text] as const);
  command(name, Object.fromEntries(readers), (values) => {
    const proxy = TestProxy.Ins as unknown as Record<string, (message?: object) => SentRequest>;
    // Requests without fields take no message.
    proxy[`${name}Request`]!(readers.length ? values : undefined).whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) return;
      reloadData();
      PopMgr.Ins.show(`${name} ✓`);
    });
  });
}

/** `PBType` begins with the types of numbers. */
const isNumber = ({ ft, bt }: Field<unknown>): boolean => ft === PFType.Optional && bt < PBType.bool;
