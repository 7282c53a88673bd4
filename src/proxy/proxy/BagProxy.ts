import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { WalletModule } from "@/module/wallet/WalletModule";
import * as BagProto from "../proto/BagProto";
import { proxy } from "../proxy";

export class BagProxy extends proxy("Bag", BagProto, {
  GetPlayerItemRResponse({ itemList }) {
    BagModule.Ins.updateItemInfo(itemList);
  },

  UsePropRResponse(reply) {
    BagModule.Ins.dispatchEvent(BagModuleEventType.UseBagItem, reply);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.box, reply.clientCost?.items?.get(0)?.code, reply.clientReward);
  },

  CompoundRResponse(reply, [options]) {
    if (options?.blockShowReward) EntityDataParser.Ins.applyReward(reply.clientReward);
    BagModule.Ins.dispatchEvent(BagModuleEventType.CompoundBagItem, reply);
  },

  /** The screen that asked shows the reward itself, unless the reply comes too late. */
  UsePropBySortRResponse({ clientReward }, [options]) {
    if (options) EntityDataParser.Ins.applyReward(clientReward);
    const { rewardList } = EntityDataParser.Ins.getRewardFromSClientReward(clientReward);
    options?.rewardCallback?.(rewardList, options.useCount, options.useItemCode);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.box, options?.useItemCode, clientReward);
  },

  /** Shows no pop-up. */
  ModifyBagPPush({ clientReward, clientCost }) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, clientCost, false);
  },

  SyncItemMoneyPPush({ itemList, playerMoney }) {
    BagModule.Ins.updateItemInfo(itemList);
    WalletModule.Ins.updateForm(playerMoney);
  },
}) {}
