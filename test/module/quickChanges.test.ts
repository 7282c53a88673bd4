import { expect, test } from "vitest";
import { RuneLO } from "@/config/equip";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Point } from "@/engine/geometry";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import type { BattleFormationTeamHeroTrainView } from "@/module/battleFormation/BattleFormationTeamHeroTrainView";
import { isLent, lenders } from "@/module/battleFormation/lenders";
import { changeTeamHero } from "@/module/battleFormation/teamGear";
import { demoRun } from "@/module/canyon/demoRun";
import { DragBoard } from "@/module/hero/DragBoard";
import { FormationType } from "@/module/hero/formationSelecter/IFormationSelecter";
import type { HeroFormationView } from "@/module/hero/HeroFormationView";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { EliminationArenaModule } from "@/module/higtPVP/EliminationArenaModule";
import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import { HeroRuneSubView } from "@/module/rune/HeroRuneSubView";
import { RuneModule, RuneModuleEventType } from "@/module/rune/RuneModule";
import { ShopAutoBuyPanel } from "@/module/shop/ShopAutoBuyPanel";
import { type SummonerBattleSkillSetPanel, SummonerBattleSkillSetPanelItem } from "@/module/summoner/SummonerBattleSkillSetPanel";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { TeamFormationModule } from "@/module/teamFormation/TeamFormationModule";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ChangeFormationR_AbyssMazeHero_S2C } from "@/proxy/proto/AbyssMazeHeroProto";
import { HeroChangeFormationR_Hero_S2C, HeroPutDownType_Hero_Enum as PutDown } from "@/proxy/proto/HeroProto";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { typeOfSlot } from "@/rules/runes";
import { changeHeroes } from "../../server/hero/heroes";
import { type Line, lineOfMode, mainLine, type Place, placesOf } from "../../server/hero/lineUps";
import { summoner } from "../../server/hero/summoner";
import { copiesOf } from "../../server/modes/copies";
import type { Maze } from "../../server/modes/maze";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, reconnected, settled, startGame, trigger, triggerOn, waitAndTap } from "../support/game";
import { at, drag } from "../support/scene";

/** Milliseconds that an answer takes. */
const DELAY = 100;
const FRIDAY = 5;
const MODE = Feature.Arena;
const game = startGame("demo", undefined, undefined, FRIDAY);

/** Three changes, of which the second is still under way as the first one's answer comes. */
async function quickly(...[first, second, third]: [() => void, () => void, () => void]): Promise<void> {
  game.server.world.faults.delay = DELAY;
  first();
  const asked = SocketMgr.Ins.pendingRequests;
  const end = performance.now() + DELAY / 2;
  await until(() => performance.now() > end);
  second();
  await until(() => asked.every(({ outcome }) => outcome !== undefined));
  third();
  await answered();
}

const mainTeam = (): Dictionary<number, string> => Dictionary.of(mainLine(game.demo));
const maze = (): Maze => game.demo.records.AbyssMaze as Maze;
const copies = (feature: Feature) => copiesOf(game.demo, feature)!.owner;

async function open(name: string, data?: object): Promise<void> {
  UIMgr.Ins.open(name, UILayerType.View, data);
  await onScreen(name);
  await settled();
}

interface Board {
  screen: string;
  prepare(): Promise<void>;
  /** Who stands where on the server. */
  line(): Line;
}

const boards: Record<string, Board> = {
  "the main team": {
    screen: "HeroFormationView",
    prepare: () => open("HeroFormationView"),
    line: () => mainLine(game.demo),
  },
  "the main team, as the fortress war has it lined up": {
    screen: "CommonMainTeamFormationView",
    prepare: () => open("CommonMainTeamFormationView"),
    line: () => mainLine(game.demo),
  },
  "a mode's own team": {
    screen: "HeroFormationView",
    async prepare() {
      TeamFormationModule.Ins.changeModuleHeroList(MODE, mainTeam());
      await answered();
      await open("HeroFormationView", { moduleId: MODE, formationType: FormationType.Moudle });
    },
    line: () => lineOfMode(game.demo, MODE),
  },
  "a numbered team": {
    screen: "HeroFormationView",
    async prepare() {
      const battleFormationHeroList = Array.from(mainLine(game.demo), ([pos, heroUuid]) => ({ pos, heroUuid }));
      BattleFormationProxy.Ins.ModifyBattleFormationTeamRequest({ teamId: 1, battleFormationTeamInfo: { battleFormationHeroList } });
      await open("HeroFormationView");
      UIMgr.Ins.getView<HeroFormationView>("HeroFormationView")!.changeTeam(1);
      await settled();
    },
    line: () => new Map(placesOf(game.demo, 1).map(({ pos, heroUuid }) => [pos, heroUuid])),
  },
  "the canyon's line-up": {
    screen: "CanyonFormationView",
    async prepare() {
      demoRun();
      await answered();
      await open("CanyonFormationView");
    },
    line: () => mainLine(copies(Feature.Canyon)),
  },
  "who is to explore the maze": {
    screen: "MineFormationView",
    prepare: () => open("MineFormationView"),
    line: () => mainLine(copies(Feature.AbyssMaze)),
  },
  "the maze's row": {
    screen: "MineClearanceView",
    async prepare() {
      MineClearanceModule.Ins.clearProxy();
      AbyssMazeProxy.Ins.StartGameRequest({ layer: 1 });
      await answered();
      await open("MineClearanceView");
    },
    line: () => new Map(Object.entries(maze().places).map(([uuid, pos]) => [pos, uuid])),
  },
};

/** Opens a board, to move heroes there and compare where they stand. */
async function boardOf({ screen, prepare, line }: Board) {
  await prepare();
  const board = UIMgr.Ins.getView(screen)!.root.getComponentInChildren<DragBoard<unknown>>(DragBoard as never)!;
  const inOrder = (uuidOn: (pos: number) => string | undefined): (string | undefined)[] => [1, 2, 3, 4, 5].map(uuidOn);
  const heroes = inOrder((pos) => line().get(pos));
  return {
    move: (from: number, to: number, isKept = true) => (): void => {
      if (isKept) [heroes[from - 1], heroes[to - 1]] = [heroes[to - 1], heroes[from - 1]];
      const [start, end] = [from, to].map((pos) => at(board.posNodes[pos - 1]!)) as [Point, Point];
      drag(start, end.x - start.x, end.y - start.y);
    },
    expectHeroes(): void {
      expect([inOrder((pos) => line().get(pos)), inOrder((pos) => board["uuidOn"](pos))]).toEqual([heroes, heroes]);
    },
  };
}

test.each(Object.entries(boards))("%s: of three quick moves none is lost", async (_, board) => {
  const { move, expectHeroes } = await boardOf(board);
  await quickly(move(1, 2), move(3, 4), move(1, 5));
  expectHeroes();
});

test.each(["the main team", "a mode's own team"])("%s: who quickly goes, comes back and goes again is gone", async (name) => {
  const { prepare, line } = boards[name]!;
  await prepare();
  const { formation } = UIMgr.Ins.getView<HeroFormationView>("HeroFormationView")!.ui;
  const uuid = line().get(5)!;
  const leave = (): void => formation.confirmPutDown({ uuid, type: PutDown.Normal });
  game.server.world.faults.delay = DELAY;
  leave();
  formation.confirmPutOn({ uuid });
  leave();
  await answered();
  expect([line().get(5), formation.getCurPosByUuid(uuid)]).toEqual([undefined, 0]);
});

test("a quick move that is refused is taken back, those before it stay", async () => {
  const { move, expectHeroes } = await boardOf(boards["the main team"]!);
  const [one, other] = mainLine(game.demo).values();
  await quickly(move(1, 2), move(3, 4), () => {
    // The server knows of a bond that the client hasn't heard of.
    changeHeroes(game.demo, { [one!]: { boundHeroUuid: other } });
    move(1, 5, false)();
  });
  expectHeroes();
});

test.each([
  ["the main team", HeroChangeFormationR_Hero_S2C],
  ["who is to explore the maze", ChangeFormationR_AbyssMazeHero_S2C],
])("%s: a move whose answer is lost stays, also if the next one comes before the new link's data", async (name, of) => {
  const { move, expectHeroes } = await boardOf(boards[name]!);
  const { faults } = game.server.world;
  for (const next of [() => {}, move(3, 4)]) {
    faults.cut = { after: 0, times: 1, of };
    move(1, 2)();
    await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
    faults.delay = DELAY;
    await reconnected();
    next();
    await answered();
    expectHeroes();
  }
});

test("a move that never reached the server is taken back with the next link", async () => {
  const { move, expectHeroes } = await boardOf(boards["the main team"]!);
  SocketMgr.Ins.close();
  move(1, 2, false)();
  await reconnected();
  await answered();
  expectHeroes();
});

interface Choices {
  changes: [() => void, () => void, () => void];
  /** What the server has of them. */
  held(): unknown;
  result: unknown;
}

/** Who can join the first numbered team, and has him do so. */
async function joining(): Promise<{ team: string[]; newcomer: string; join(): void }> {
  await open("HeroFormationView");
  const editor = UIMgr.Ins.getView<HeroFormationView>("HeroFormationView")!;
  editor.changeTeam(1);
  await settled();
  const team = placesOf(game.demo, 1).map(({ heroUuid }) => heroUuid);
  const uuids = [...HeroModule.Ins.heroList].map((hero) => hero.uuid!);
  const newcomer = uuids.find((uuid) => !team.includes(uuid) && !isLent(1, uuid) && !lenders(1, uuid).length)!;
  return { team, newcomer, join: () => editor.ui.formation.operateHero({ hero: { uuid: newcomer } }) };
}

/** What a hero wears on the first numbered team, and has him wear others there. */
async function runesOf(heroUuid: string) {
  await open("BattleFormationTeamHeroTrainView", { teamId: 1, heroUuid: placesOf(game.demo, 1)[0]!.heroUuid });
  await waitAndTap("符文");
  const { stack } = UIMgr.Ins.getView<BattleFormationTeamHeroTrainView>("BattleFormationTeamHeroTrainView")!.ui;
  const page = stack.open(HeroRuneSubView, { teamId: 1, myHeroUuid: heroUuid });
  const free = [...RuneModule.Ins.runeList].filter((rune) => !rune.heroUuid && RuneLO.get(rune.code!)!.type === typeOfSlot(1));
  return {
    free: free.map((rune) => rune.uuid!),
    held: () => placesOf(game.demo, 1).find((place) => place.heroUuid === heroUuid)!.runes,
    wear: (pos: number, uuid?: string) => (): void => {
      page["pos"] = pos;
      page["openPicker"]();
      // What has just changed shows the page anew.
      page.updateView({ teamId: 1, myHeroUuid: heroUuid });
      RuneModule.Ins.dispatchEvent(RuneModuleEventType.chooseRuneEvent, uuid);
    },
  };
}

const choices: Record<string, () => Promise<Choices>> = {
  async "a newcomer and toys of a numbered team"() {
    const { team, newcomer, join } = await joining();
    const toys = HeroArtifactModule.Ins.artifactList.filter(({ heroUuid }) => !heroUuid).map((toy) => toy.uuid!);
    const wear = (i: number) => (): void => changeTeamHero({ teamId: 1, heroUuid: team[i]! }, { heroArtifactUuids: [toys[i]!] });
    return {
      changes: [join, wear(0), wear(1)],
      held: () => Object.fromEntries(placesOf(game.demo, 1).map((place) => [place.heroUuid, place.toys?.[0]])),
      result: Object.fromEntries([...team, newcomer].map((uuid, i) => [uuid, i < 2 ? toys[i] : undefined])),
    };
  },

  async "runes of a numbered team"() {
    const [{ heroUuid }] = placesOf(game.demo, 1) as [Place];
    const { wear, held, free: [first, second, third] } = await runesOf(heroUuid);
    return { changes: [wear(1, first), wear(2, second), wear(1, third)], held, result: [third, second] };
  },

  async "a newcomer, who brings his own runes to a numbered team, and two more for him"() {
    const { newcomer, join } = await joining();
    const own = [...RuneModule.Ins.getHeroRuneList(newcomer)].map((rune) => rune.uuid);
    const { wear, held, free: [first, second] } = await runesOf(newcomer);
    return { changes: [join, wear(1, first), wear(2, second)], held, result: [...own, first, second] };
  },

  async "the trainer's skills"() {
    await open("SummonerBattleSkillSetPanel");
    const choose = (i: number) => (): void => {
      const { list } = UIMgr.Ins.getView<SummonerBattleSkillSetPanel>("SummonerBattleSkillSetPanel")!.ui;
      trigger(list.node.getComponentsInChildren(SummonerBattleSkillSetPanelItem)[i]!.ui.btn_choose);
    };
    const [, second] = SummonerModule.Ins.battleSkillMap.getValues();
    return { changes: [choose(0), choose(1), choose(1)], held: () => summoner(game.demo).skills, result: [second, 0, 0, 0] };
  },

  async "the tournament's hidden teams"() {
    const hide = (team: number) => (): void => EliminationArenaModule.Ins.hideTeamRequest(team);
    const held = (): unknown => (game.demo.records.EliminationArena as { hidden: number[] }).hidden;
    return { changes: [hide(1), hide(2), hide(1)], held, result: [2] };
  },

  async "what the market's customer has bought without a tap"() {
    const data = ShopAutoBuyPanel.demo();
    await open("ShopAutoBuyPanel", data);
    const panel = UIMgr.Ins.getView<ShopAutoBuyPanel>("ShopAutoBuyPanel")!;
    const choose = (i: number) => (): void => {
      panel.updateView(data);
      panel["rows"][i]!.check = true;
      panel.saveToggleState();
    };
    const held = (): unknown => (game.demo.records.Shop as Record<number, { autoBuyIds: number[] }>)[data.shopType]!.autoBuyIds;
    return { changes: [choose(0), choose(1), choose(2)], held, result: data.info.slice(0, 3).map((goods) => goods.alterOptiId) };
  },
};

test.each(Object.entries(choices))("%s: of three quick changes none is lost", async (_, prepare) => {
  const { changes, held, result } = await prepare();
  await quickly(...changes);
  expect(held()).toEqual(result);
});

test.each(["BattleFormationArtifactSelectView", "BattleFormationMagicalSelectView"])(
  "%s closes with the choice, stays open for the team's next hero when the answer comes, and closes once he has left",
  async (picker) => {
    const [first, second] = placesOf(game.demo, 1).map(({ heroUuid }) => ({ teamId: 1, heroUuid }));
    await open(picker, first);
    game.server.world.faults.delay = DELAY;
    triggerOn(picker, "btn_own");
    await until(() => !UIMgr.Ins.isOpen(picker));
    UIMgr.Ins.open(picker, UILayerType.View, second);
    await answered();
    await settled();
    expect(UIMgr.Ins.isOpen(picker)).toBe(true);
    holdAnswers();
    const { Ins } = BattleFormationModule;
    Ins.changeTeam(1, Ins.getTeamFormationHeroInfoList(1).filter(({ heroUuid }) => heroUuid !== second!.heroUuid));
    await until(() => !UIMgr.Ins.isOpen(picker));
    UIMgr.Ins.open(picker, UILayerType.View, second);
    await until(() => !UIMgr.Ins.isOpen(picker));
  },
);
