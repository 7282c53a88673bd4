import { GuildTranscriptLO } from "@/config/guild";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as GuildTranscriptProto from "@/proxy/proto/GuildTranscriptProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { attackGuildBoss, bossInfo, challenges, progressOf } from "../guild/guildBoss";
import { ownGuildOf } from "../guild/guilds";
import { checkAd, countAd } from "../payment/ads";
import { pricesOf } from "../payment/prices";
import { settle } from "../settle";
import { constant, row } from "../tables";

/** Pays for a challenge once the free ones are used up. */
const TICKET = 30000184;

/** Price of the next challenge: none, then a ticket, then money if the player agrees. */
function priceOf({ num, bought }: { num: number; bought: number }, { paysMoney }: { paysMoney: boolean }): Triple[] {
  if (num < constant("GuildTranscriptTimes")) return [];
  if (!paysMoney) return [[Entity.EEntityTypeItem, TICKET, 1]];
  if (bought >= constant("GuildTranscriptMaxBuyTimes")) refuse(ErrorCode.Limit);
  return pricesOf(Feature.GuildTranscript, bought);
}

export default family("GuildTranscript", Feature.Guild, GuildTranscriptProto, {
  GetGuildTranscriptInfo: (_message, { player, world }) => ({ info: progressOf(player, ownGuildOf(player, world), world) }),

  GetGuildTranscriptDetailInfo: ({ id }, { player, world }) => ({
    detailInfo: bossInfo(ownGuildOf(player, world), row(GuildTranscriptLO, id).id, world),
  }),

  ChallengeGuildTranscript({ id, num = 0, watchAd }, { player, world }) {
    const guild = ownGuildOf(player, world);
    const boss = row(GuildTranscriptLO, id);
    // Another member may have killed it meanwhile.
    if (boss.id !== guild.killed + 1) refuse(ErrorCode.NotReached);
    const state = challenges(player, world.now);
    if (watchAd) checkAd(state, world.now, constant("GuildTranscriptAdvTimes"), constant("GuildTranscriptAdvCD"));
    const paysMoney = num > 0;
    const settled = settle(player, watchAd ? [] : priceOf(state, { paysMoney }), boss.challengeRewards.triples);
    if (watchAd) countAd(state, world.now);
    else {
      if (paysMoney && state.num >= constant("GuildTranscriptTimes")) state.bought++;
      state.num++;
    }
    attackGuildBoss(guild, player, world);
    return { ...settled, info: progressOf(player, guild, world) };
  },
});
