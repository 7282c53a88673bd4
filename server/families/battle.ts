import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as BattleProto from "@/proxy/proto/BattleProto";
import { family } from "../Family";
import { recordOf } from "../fight";

export default family("Battle", Feature.Fight, BattleProto, {
  BattlePlayBack: ({ uuids, clientKey }, { world }) => ({ battles: Array.from(uuids ?? [], (uuid) => recordOf(world, uuid)), clientKey }),
});
