import { FriendPetModule } from "@/module/friendPet/FriendPetModule";
import { FriendPetModuleEventType as Event } from "@/module/friendPet/FriendPetModuleEventType";
import * as FriendPetProto from "../proto/FriendPetProto";
import { proxy } from "../proxy";

export class FriendPetProxy extends proxy("FriendPet", FriendPetProto, {
  GetFriendPetInfoRResponse({ master, petInfos, timesInfo, workInfos }) {
    const pets = FriendPetModule.Ins;
    pets.updateMasterInfo(master);
    pets.updatePetInfos(petInfos);
    pets.updateTimesInfo(timesInfo);
    pets.updateEndWorkList(workInfos);
    // Despite its name, this is the gold that pets have earned today.
    pets.updateTodayWorkReward(timesInfo?.askHelpTimes ?? 0);
  },

  SelectPetListRResponse: ({ selectList }) => FriendPetModule.Ins.updateSelectList(selectList),

  CatchPetRResponse: (reply) => FriendPetModule.Ins.onCaught(reply),

  WorkEndPPush: (push) => FriendPetModule.Ins.onWorkEndPPush(push),
  WorkNewRecordPPush: (push) => FriendPetModule.Ins.addInteractRecord(push),
  /** The push lacks other data that changes with the master, so everything is requested. */
  MasterChangePPush() {
    this.GetFriendPetInfoRequest();
  },

  GetBroadcastRecordsRResponse: ({ records, likeCountInfo }) => FriendPetModule.Ins.updateBroadcasts(records, likeCountInfo),
  LikeRResponse: ({ likeCountInfo }) => FriendPetModule.Ins.updateLikes(likeCountInfo),
  BuyCatchTimesRResponse: ({ timesInfo }) => FriendPetModule.Ins.updateTimesInfo(timesInfo),
  GetRevengeListRResponse: () => FriendPetModule.Ins.dispatchEvent(Event.GetRevengeListRResponse),

  GetPetMailListRResponse: ({ mailList }) => FriendPetModule.Ins.updateMailByList(mailList ?? [], true),
  ReadPetMailRResponse({ mail }, [options]) {
    if (mail || options?.readAll) FriendPetModule.Ins.onMailRead(mail);
  },
  DelPetMailRResponse: ({ delList }) => FriendPetModule.Ins.delMailByList(delList ?? []),
  /** Requests the list, since the push has no letter. */
  NewMailPPush() {
    this.GetPetMailListRequest();
  },
}) {}
