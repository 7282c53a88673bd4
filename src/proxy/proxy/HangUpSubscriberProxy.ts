import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import * as HangUpSubscriberProto from "../proto/HangUpSubscriberProto";
import { proxy } from "../proxy";

export class HangUpSubscriberProxy extends proxy("HangUpSubscriber", HangUpSubscriberProto, {
  SubscriberRResponse: () => PopMgr.Ins.show(i18n("订阅成功")),
}) {}
