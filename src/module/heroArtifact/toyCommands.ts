import { HeroArtifactLO } from "@/config/heroArtifact";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { command, number } from "../gm/command";
import { addRewards } from "../gm/orders";

command("allNStartArtifact", { section: number }, ({ section }) => {
  const toys = HeroArtifactLO.rows.filter(({ sectionLevel }) => sectionLevel === section);
  addRewards(toys.map(({ code }) => [Entity.EEntityTypeHeroArtifact, code, 1]));
});
