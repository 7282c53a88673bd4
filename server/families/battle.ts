import * as BattleProto from "@/proxy/proto/BattleProto";
import { family } from "../Family";
import { recordOf } from "../fight";

export default family("Battle", BattleProto, {
  BattlePlayBack: ({ uuids, clientKey }, { world }) => ({ battles: Array.from(uuids ?? [], (uuid) => recordOf(world, uuid)), clientKey }),
});
