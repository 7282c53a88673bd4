import { FishLO } from "@/config/fishing";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as FishingProto from "@/proxy/proto/FishingProto";
import { developerOrders } from "../developerOrders";
import { family } from "../Family";
import { box } from "../fishing/box";
import { casts } from "../fishing/casts";
import { fishingRecord } from "../fishing/fisher";
import { gear } from "../fishing/gear";
import { grounds } from "../fishing/grounds";
import { orders } from "../fishing/orders";
import { row } from "../tables";

developerOrders({
  /** The next cast brings this fish for sure. */
  FishingDebugFishing({ code = 0 }, { player }) {
    fishingRecord(player).next = row(FishLO, code).code;
  },
});

export default family("Fishing", Feature.Fishing, FishingProto, { ...casts, ...box, ...orders, ...gear, ...grounds });
