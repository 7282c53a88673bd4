import * as SubscribeMsgProto from "@/proxy/proto/SubscribeMsgProto";
import { family } from "../Family";
import { records } from "../records";

/** The device's token by kind of notice. */
const tokens = records("SubscribeMsg", (): Record<number, string> => ({}));

export default family("SubscribeMsg", null, SubscribeMsgProto, {
  SubscribeInfo: (_message, { player }) => ({ subscribeList: Object.keys(tokens(player)).map(Number) }),

  Subscribe({ code = 0, subscribeToken = "" }, { player }) {
    tokens(player)[code] = subscribeToken;
  },

  Desubscribe({ code = 0 }, { player }) {
    delete tokens(player)[code];
  },
});
