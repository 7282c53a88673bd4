import { message, string, uint32 } from "@/extension/socket/fields";

export class Subscriber_HangUpSubscriber_C2S extends message({ appId: string, cchId: string, openId: string, templateId: string }) {}
export class SubscriberR_HangUpSubscriber_S2C extends message({ err: uint32 }) {}
export class CancelSubscriber_HangUpSubscriber_C2S extends message({}) {}
export class CancelSubscriberR_HangUpSubscriber_S2C extends message({ err: uint32 }) {}
