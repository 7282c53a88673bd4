import { ins, lasting, State } from "@/extension/basecore/state";
import { port } from "@/extension/basecore/port";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { BaseEntityParser } from "./BaseEntityParser";
import type { ICommonRewardData } from "./ICommonRewardData";
import { batchEvents } from "./batchEvents";
import { ServerRewardList } from "./ServerRewardList";

type ParserClass = new (type: number, record: never) => BaseEntityParser;

const classes = lasting(new Map<number, ParserClass>());

/** Class decorator: registers the parser for a type of entity. */
export const RegisterEntityParser = (type: number) => (cls: ParserClass): void => {
  classes.set(type, cls);
};

/** Lists in the server's rewards and costs, in display order, with the type of their entities. */
const LISTS: [type: Entity, list: keyof SClientReward_GameDef_S2C & keyof SClientCost_GameDef_S2C][] = [
  [Entity.EEntityTypeMoney, "money"],
  [Entity.EEntityTypeExp, "exp"],
  [Entity.EEntityTypeItem, "items"],
  [Entity.EEntityTypeHero, "heros"],
  [Entity.EEntityTypeEquip, "equips"],
  [Entity.EEntityTypeHeroArtifact, "heroArtifacts"],
  [Entity.EEntityTypeRune, "runes"],
  [Entity.EEntityTypeMagical, "magicals"],
  [Entity.EEntityTypeDerma, "heroDermas"],
  [Entity.EEntityTypeSummonerDerma, "summonerDermas"],
  [Entity.EEntityTypeSummonerTitle, "summonerTitles"],
  [Entity.EEntityTypeFish, "fishes"],
  [Entity.EEntityTypeFrame, "frames"],
  [Entity.EEntityTypeVehicle, "vehicles"],
];

export const rewardPorts = {
  presentersOf: port((_reward: ServerRewardList): ServerRewardList["presenters"] => undefined),
  show: port((data: ICommonRewardData): void => data.serverReward?.handleClientReward()),
};

/** Applies the server's rewards and costs to the player's holdings. */
export class EntityDataParser {
  static get Ins(): EntityDataParser {
    return ins(EntityDataParser);
  }

  getRewardFromSClientReward(reward: SClientReward_GameDef_S2C = {}): ServerRewardList {
    return new ServerRewardList(parsers(reward));
  }

  /**
   * Applies the cost at once. A reward that is shown counts when the player closes the pop-up, to which `view` adds. Rewards that the login
   * data already include are only shown. `_isGame` has no effect.
   */
  handleClientRewardAndCost(
    reward?: SClientReward_GameDef_S2C,
    cost?: SClientCost_GameDef_S2C,
    show = true,
    _isGame = false,
    view?: Partial<ICommonRewardData>,
  ): void {
    batchEvents(() => {
      if (markHandled(cost) && !SocketMgr.Ins.isAlreadyApplied) {
        for (const parser of parsers(cost!)) parser.handleClientCost();
      }
      if (markHandled(reward)) this.pay(this.getRewardFromSClientReward(reward), show, view);
    });
  }

  /** Applies a reward at once, without showing it. */
  applyReward(reward: SClientReward_GameDef_S2C | undefined): void {
    this.handleClientRewardAndCost(reward, undefined, false);
  }

  /** Applies a reward: with `show` once the player has closed the pop-up, else at once. */
  pay(serverReward: ServerRewardList, show: boolean, view?: Partial<ICommonRewardData>): void {
    const entityList = serverReward.rewardList;
    if (!show || !entityList.length) return serverReward.handleClientReward();
    // Without `serverReward`, the pop-up only shows the entities.
    if (SocketMgr.Ins.isAlreadyApplied) rewardPorts.show({ ...view, entityList });
    else rewardPorts.show({ ...view, entityList, serverReward });
  }

  /**
   * For a screen that shows a reply's reward itself. It counts once the screen calls `handleClientReward`, which it does
   * on closing early too: `this.undo(() => reward.handleClientReward())`.
   */
  takeReward(reward: SClientReward_GameDef_S2C | undefined): ServerRewardList {
    markHandled(reward);
    const list = this.getRewardFromSClientReward(reward);
    list.presenters = rewardPorts.presentersOf(list);
    return list;
  }
}

/** Number of rewards received from the server, without lost ones. */
export const heardRewards = new State(() => 0);

/** Rewards and costs that were handled already. */
const handled = new State(() => new WeakSet());

/** Marks a reward or cost as handled. Returns false if it's missing, or was handled before. */
function markHandled(rewardOrCost: object | undefined): boolean {
  if (!rewardOrCost || handled.value.has(rewardOrCost)) return false;
  handled.value.add(rewardOrCost);
  return true;
}

/** The part of a reply that changes the player's holdings. */
export interface Answer {
  clientReward?: SClientReward_GameDef_S2C;
  clientCost?: SClientCost_GameDef_S2C;
}

/** Applies a reply: first the cost, then `handleReply`, which may take the reward, then the reward, even if `handleReply` fails. */
export function applyReply({ clientReward, clientCost }: Answer, handleReply: () => void): void {
  batchEvents(() => {
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, clientCost);
    try {
      handleReply();
    } finally {
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    }
  });
}

/** Returns a parser for each entity. Types without a parser are left out. */
function parsers(lists: SClientReward_GameDef_S2C | SClientCost_GameDef_S2C): BaseEntityParser[] {
  return LISTS.flatMap(([type, name]) => {
    const Parser = classes.get(type);
    if (!Parser) return [];
    return Array.from<object, BaseEntityParser>(lists[name] ?? [], (record) => new Parser(type, record as never));
  });
}
