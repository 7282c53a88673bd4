import { SubscribeMsgProto } from "../proto/SubscribeMsgProto";
import { proxy } from "../proxy";

/** Nobody waits for a reply: an error shows its text, a success changes nothing here. */
export class SubscribeMsgProxy extends proxy("SubscribeMsg", SubscribeMsgProto) {}
