import { SubscribeMsgLO } from "@/config/system";
import { sdkPorts } from "@/core/utils/SDKMgr";
import * as SubscribeMsgProto from "../proto/SubscribeMsgProto";
import { proxy } from "../proxy";

/** Nobody waits for a reply: an error shows its text, a success changes nothing here. */
export class SubscribeMsgProxy extends proxy("SubscribeMsg", SubscribeMsgProto) {}

/** The platform has named the device's push token: asks for every kind of notice. */
sdkPorts.pushToken.fill((subscribeToken) => {
  SubscribeMsgLO.store.forEach(({ code }) => SubscribeMsgProxy.Ins.SubscribeRequest({ code, subscribeToken }));
});
