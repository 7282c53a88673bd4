import { EliminationArenaModule } from "@/module/higtPVP/EliminationArenaModule";
import * as EliminationArenaProto from "../proto/EliminationArenaProto";
import { proxy } from "../proxy";

const arena = (): EliminationArenaModule => EliminationArenaModule.Ins;

export class EliminationArenaProxy extends proxy("EliminationArena", EliminationArenaProto, {
  GetEliminationArenaInfoRResponse: (info) => arena().highPVPInfoBack(info),
  GetBattleListRResponse: (battles, args) => arena().getBattleListR(battles, args),
  GetBattleScheduleListRResponse: (schedule) => arena().scheduleDataBack(schedule),
  GetRanksRResponse: (ranks, args) => arena().rankInfoBack(ranks, args),
  GetBetInfoRResponse: (info) => arena().proxyGuessInfoBack(info),
  EliminationArenaBetRResponse: () => arena().betInfoBack(),
  GetHistoryTopDataRResponse: (hall) => arena().hisTopInfoBack(hall),
  GetServerArenaHistoryRanksRResponse: (ranks) => arena().serverRankInfoBack(ranks),
  GetRedPacketDataRResponse: (info) => arena().redPacketDataBack(info),
  HiddenTeamRResponse: ({ teamIds }) => arena().hideTeamBack(teamIds),

  EliminationArenaThumbsUpRResponse: (reply, args) => arena().topAddInfoBack(reply, args),
  ReceiveRedPacketRResponse: (_reply, args) => arena().receiveRedPackBack(args),

  /** The remaining chips arrive by letter. */
  RewardBetChipPPush: () => {},
}) {}
