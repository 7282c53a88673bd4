import { RuneLO } from "@/config/equip";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { command, number } from "../gm/command";
import { addRewards } from "../gm/orders";

command("allRune", { level: number }, ({ level }) => {
  const runes = RuneLO.rows.filter((rune) => rune.level === level);
  addRewards(runes.map(({ code }) => [Entity.EEntityTypeRune, code, 1]));
});
