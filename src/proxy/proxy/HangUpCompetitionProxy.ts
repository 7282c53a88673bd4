import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { TournamentModule } from "@/module/Tournament/TournamentModule";
import { MATCHING_FAILED } from "@/rules/race";
import * as HangUpCompetitionProto from "../proto/HangUpCompetitionProto";
import { proxy } from "../proxy";

/** Numbers of the replies. */
const COMMANDS = { enrol: 6, challenge: 10 };

export class HangUpCompetitionProxy extends proxy("HangUpCompetition", HangUpCompetitionProto, {
  GetHangUpCompetitionInfoRResponse({ challengeInfo, competitionInfo, inspireInfo, buffInfos, adInfo }) {
    const race = TournamentModule.Ins;
    if (challengeInfo) race.updateChallengeInfo(challengeInfo);
    race.updateinspireInfo(inspireInfo);
    race.updatebuffInfos(buffInfos);
    race.updateAdvInfo(adInfo);
    // Comes last, since it may start battles that need the other data.
    race.updateCompetitionInfo(competitionInfo);
    race.up_TournamentSignUpRed();
    race.up_TournamentInsprieRed();
  },

  EnrolRResponse({ err = 0, competitionInfo }) {
    if (err) this._s.showError(this._m, COMMANDS.enrol, err);
    if (err === MATCHING_FAILED) TournamentModule.Ins.saveTournamentSaveData(true);
    TournamentModule.Ins.EnrolRResponse(competitionInfo, !err);
  },

  ChallengeRResponse({ err = 0, challengeInfo }) {
    if (err) this._s.showError(this._m, COMMANDS.challenge, err);
    if (err === MATCHING_FAILED) TournamentModule.Ins.saveTournamentSaveData(true);
    if (!err && challengeInfo) TournamentModule.Ins.updateChallengeInfo(challengeInfo);
  },

  DealBattleResultRResponse({ challengeInfo, clientReward, prediction, buffInfos }) {
    if (challengeInfo) TournamentModule.Ins.updateChallengeInfo(challengeInfo, prediction);
    EntityDataParser.Ins.applyReward(clientReward);
    TournamentModule.Ins.updatebuffInfos(buffInfos, prediction);
    TournamentModule.Ins.up_TournamentRewardRed();
  },

  UseTurretRResponse(reply, [request]) {
    TournamentModule.Ins.onTorchFed(reply, request?.code);
  },

  RequestStartTurretRResponse: (reply) => TournamentModule.Ins.updateTurretInfo(reply),

  GetAchievementRewardsRResponse({ challengeInfo }) {
    if (challengeInfo) TournamentModule.Ins.updateChallengeInfo(challengeInfo);
  },

  DealOfflineHangUpRResponse: (reply) => TournamentModule.Ins.dealOfflineReward(reply),

  OfflineHangUpCompetitionPPush(push) {
    TournamentModule.Ins.dealOfflineReward(push);
  },

  InspireRResponse: ({ inspireInfo }) => TournamentModule.Ins.InspireRResponse(inspireInfo),

  WatchAdRResponse({ adInfo, buffInfos }) {
    TournamentModule.Ins.updateAdvInfo(adInfo, false);
    TournamentModule.Ins.updatebuffInfos(buffInfos);
    UserCacheMgr.Ins.removaData(TournamentModule.advOfferKey);
    TournamentModule.Ins.saveAdvTimer();
  },
}, { receiveErr: ["EnrolR", "ChallengeR"] }) {}
