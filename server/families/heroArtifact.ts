import { HeroArtifactLO } from "@/config/heroArtifact";
import * as HeroArtifactProto from "@/proxy/proto/HeroArtifactProto";
import { ArtifactHistoryListP_HeroArtifact_S2C, HeroArtifactListP_HeroArtifact_S2C } from "@/proxy/proto/HeroArtifactProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { claim, handbook } from "../handbook";
import { ownHero } from "../heroes";
import { stack, type Toy, wear } from "../holdings/toy";
import { News } from "../News";
import { changePieces, pieceOf } from "../pieces";
import type { Player } from "../Player";
import { settle } from "../settle";
import { row } from "../tables";

const news = new News(({ player }) => (player.holdings.toys ?? []).map((toy) => [toy.uuid, toy]));

/** Changes a player's toys and gives the records that are new or gone. */
function change(player: Player, act: (toys: Toy[]) => void): Toy[] {
  const before = player.holdings.toys ?? [];
  changePieces(player, "toys", act);
  const left = player.holdings.toys ?? [];
  const gone = before.filter(({ uuid }) => !left.some((toy) => toy.uuid === uuid)).map((toy) => ({ ...toy, num: 0 }));
  return [...left, ...gone];
}

function takeOff(toys: Toy[], toy: Toy): void {
  toy.num = 0;
  stack(toys, toy.code, 1);
}

/** Notes the toys that are new to a player. */
function remember(player: Player): number[] {
  const { toysOwned } = handbook(player);
  const codes = (player.holdings.toys ?? []).map(({ code }) => code).filter((code) => !toysOwned.includes(code));
  const fresh = [...new Set(codes)];
  toysOwned.push(...fresh);
  return fresh;
}

export default family(
  "HeroArtifact",
  HeroArtifactProto,
  {
    GetHeroArtifactInfo(_message, session) {
      news.follow(session);
      remember(session.player);
      const { toysOwned, toys } = handbook(session.player);
      const historyList = toysOwned.map((code) => ({ code, received: toys.includes(code) }));
      return { heroArtifactList: session.player.holdings.toys, historyList };
    },

    GetHeroArtifactStarPoint({ code = 0 }, { player }) {
      const { toys, toysOwned } = handbook(player);
      claim(toys, toysOwned, code);
      return { history: { code, received: true } };
    },

    /** What the hero wore before goes back. */
    HeroArtifactPutOn({ uuid, heroUuid }, { player }) {
      const hero = ownHero(player, heroUuid);
      return {
        heroArtifactList: change(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (toy.heroUuid === hero.uuid) return;
          const worn = toys.find((one) => one.heroUuid === hero.uuid);
          if (toy.heroUuid) toy.heroUuid = hero.uuid;
          else wear(toys, toy, hero.uuid);
          if (worn) takeOff(toys, worn);
        }),
      };
    },

    HeroArtifactPutDown({ uuid }, { player }) {
      return {
        heroArtifactList: change(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (toy.heroUuid) takeOff(toys, toy);
        }),
      };
    },

    /** One of a stack rises; it doesn't pay for itself. */
    HeroArtifactNewUpStar({ uuid }, { player }) {
      const { code, heroUuid, num } = pieceOf(player.holdings.toys ?? [], uuid);
      const { nextCode, costs } = row(HeroArtifactLO, code);
      const copies = costs.filter(([, one]) => one === code).reduce((sum, [, , count]) => sum + count, 0);
      if (!nextCode) refuse(ErrorCode.Limit);
      if (!heroUuid && num <= copies) refuse(ErrorCode.LackItem);
      const { clientCost } = settle(player, costs);
      let risen = uuid;
      const heroArtifactList = change(player, (toys) => {
        const toy = pieceOf(toys, uuid);
        if (toy.heroUuid) toy.code = nextCode;
        else {
          toy.num--;
          risen = stack(toys, nextCode, 1).uuid;
        }
      });
      return { clientCost, heroArtifactList, uuid: risen };
    },
  },
  (session) => {
    const heroArtifactList = news.of(session);
    if (!heroArtifactList.length) return;
    session.push(HeroArtifactListP_HeroArtifact_S2C, { heroArtifactList });
    const codes = remember(session.player);
    if (codes.length) session.push(ArtifactHistoryListP_HeroArtifact_S2C, { historyList: codes.map((code) => ({ code })) });
  },
);
