import { list, message, question, string, uint32 } from "@/extension/socket/fields";

export class SubscribeInfo_SubscribeMsg_C2S extends question({}) {}
export class SubscribeInfoR_SubscribeMsg_S2C extends message({ err: uint32, subscribeList: list(uint32) }) {}
/** Subscribes a device to one type of push notification. */
export class Subscribe_SubscribeMsg_C2S extends message({ code: uint32, subscribeToken: string }) {}
export class SubscribeR_SubscribeMsg_S2C extends message({ err: uint32 }) {}
export class Desubscribe_SubscribeMsg_C2S extends message({ code: uint32 }) {}
export class DesubscribeR_SubscribeMsg_S2C extends message({ err: uint32 }) {}
