import { SubscribeMsgLO } from "@/config/system";
import { sdkPorts } from "@/core/utils/SDKMgr";
import * as SubscribeMsgProto from "../proto/SubscribeMsgProto";
import { proxy } from "../proxy";

/** Replies need no handlers: errors are shown, and success changes nothing here. */
export class SubscribeMsgProxy extends proxy("SubscribeMsg", SubscribeMsgProto) {}

/** Once the platform has sent the device's push token, subscribes to all types of notifications. */
sdkPorts.pushToken.fill((subscribeToken) => {
  SubscribeMsgLO.store.forEach(({ code }) => SubscribeMsgProxy.Ins.SubscribeRequest({ code, subscribeToken }));
});
