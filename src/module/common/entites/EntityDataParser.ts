import { ins, lasting, State } from "@/extension/basecore/state";
import { port } from "@/extension/basecore/port";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { BaseEntityParser } from "./BaseEntityParser";
import type { ICommonRewardData } from "./ICommonRewardData";
import { together } from "./news";
import { ServerRewardList } from "./ServerRewardList";

type ParserClass = new (type: number, record: never) => BaseEntityParser;

const classes = lasting(new Map<number, ParserClass>());

/** Class decorator: applies the entities of a type. */
export const RegisterEntityParser = (type: number) => (cls: ParserClass): void => void classes.set(type, cls);

/** The lists of rewards and costs in the order in which they are shown, with the type of their entities. */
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
  newsIn: port((_reward: ServerRewardList): ServerRewardList["news"] => undefined),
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
   * The cost counts at once; a reward that is shown counts when the player has closed the pop-up, which `view` may tell
   * more. What the login's data contain already is only shown.
   */
  handleClientRewardAndCost(
    reward?: SClientReward_GameDef_S2C,
    cost?: SClientCost_GameDef_S2C,
    show = true,
    _isGame = false,
    view?: Partial<ICommonRewardData>,
  ): void {
    together(() => {
      if (take(cost) && !SocketMgr.Ins.contained) for (const parser of parsers(cost!)) parser.handleClientCost();
      if (take(reward)) this.pay(this.getRewardFromSClientReward(reward), show, view);
    });
  }

  /** For a reward that is told otherwise, or isn't worth a word: it counts now. */
  count(reward: SClientReward_GameDef_S2C | undefined): void {
    this.handleClientRewardAndCost(reward, undefined, false);
  }

  /** A reward counts now, or when the player has closed the pop-up that shows it. */
  pay(serverReward: ServerRewardList, show: boolean, view?: Partial<ICommonRewardData>): void {
    const { contained } = SocketMgr.Ins;
    const entityList = serverReward.rewardList;
    if (show && entityList.length) rewardPorts.show({ ...view, entityList, ...(!contained && { serverReward }) });
    else serverReward.handleClientReward();
  }

  /**
   * For a screen that shows a reply's reward itself. It counts once the screen calls `handleClientReward`, which it does
   * on closing early too: `this.undo(() => reward.handleClientReward())`.
   */
  takeReward(reward: SClientReward_GameDef_S2C | undefined): ServerRewardList {
    take(reward);
    const list = this.getRewardFromSClientReward(reward);
    list.news = rewardPorts.newsIn(list);
    return list;
  }
}

/** How many rewards the server has told of, lost ones left out. */
export const heardRewards = new State(() => 0);

const taken = new State(() => new WeakSet());

/** Whether it's there to be taken: each reward and each cost counts once, whoever sees to it first. */
const take = (one: object | undefined): boolean => !!one && !taken.value.has(one) && !!taken.value.add(one);

/** What a reply may say of the player's holdings. */
export interface Answer {
  clientReward?: SClientReward_GameDef_S2C;
  clientCost?: SClientCost_GameDef_S2C;
}

/** Applies a reply: the cost, then what else happens on it, which may take the reward, then the reward, even if that has failed. */
export function settleAnswer({ clientReward, clientCost }: Answer, then: () => void): void {
  together(() => {
    EntityDataParser.Ins.handleClientRewardAndCost(undefined, clientCost);
    try {
      then();
    } finally {
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    }
  });
}

/** Entities of types that nothing holds yet are left out. */
function parsers(lists: SClientReward_GameDef_S2C | SClientCost_GameDef_S2C): BaseEntityParser[] {
  return LISTS.flatMap(([type, name]) => {
    const Parser = classes.get(type);
    return Parser ? Array.from<object, BaseEntityParser>(lists[name] ?? [], (record) => new Parser(type, record as never)) : [];
  });
}
