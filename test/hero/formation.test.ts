import { expect, test } from "vitest";
import { HeroLO } from "@/config/hero";
import { UIMgr } from "@/core/manager/UIMgr";
import { type Node, NodeEvent } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleFormationMapChangePanelHeroItem } from "@/module/battleFormation/BattleFormationMapChangePanel";
import type { BattleFormationArtifactSelectView } from "@/module/battleFormation/BattleFormationArtifactSelectView";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import { changeTeamHero, teamRunes } from "@/module/battleFormation/teamGear";
import type { TeamNamePanel } from "@/module/battleFormation/TeamNamePanel";
import { CommonModule, CommonModuleEventType } from "@/module/common/CommonModule";
import { CommonSimpleFormationView } from "@/module/common/CommonSimpleFormationView";
import { openScreen } from "@/module/common/openScreen";
import { FormationType } from "@/module/hero/formationSelecter/IFormationSelecter";
import { MultiFormationSelecter } from "@/module/hero/formationSelecter/MultiFormationSelecter";
import { HeroFormationView } from "@/module/hero/HeroFormationView";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroBagViewItem } from "@/module/hero/items/HeroBagViewItem";
import { HeroFormationViewHeroItemComponent as Cell } from "@/module/hero/items/HeroFormationViewHeroItemComponent";
import type { HeroFormationViewMultiTeamItem } from "@/module/hero/items/HeroFormationViewMultiTeamItem";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { ToyItemComp } from "@/module/heroArtifact/ToyItemComp";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { RuneModule } from "@/module/rune/RuneModule";
import { TeamFormationModule } from "@/module/teamFormation/TeamFormationModule";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { changeHeroes } from "../../server/hero/heroes";
import { lineUp, placesOf } from "../../server/hero/lineUps";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { answered, expectSameHoldings, holdAnswers, startGame, trigger, waitAndTap } from "../support/game";

const [SHIBA, HUSKY, DOBERMAN, PRINCESS, GENERAL, VOID] = [1001, 1002, 1005, 1007, 1009, 1011];

const game = startGame("demo", () => HeroModule.Ins.heroList.length && BattleFormationModule.Ins.getTeam(1));

const uuidOf = (subType: number): string => HeroModule.Ins.getHeroBySubType(subType)!.uuid!;
const screen = (name: string): Node => UIMgr.Ins.getView(name)!.root;

const equipLevels = (subType: number) => HeroEquipModule.Ins.getHeroEquipList(uuidOf(subType)).map(({ level }) => level);

/** The species on the positions of a team, the first position first. */
const speciesAt = (posOf: Record<string, number>): (number | undefined)[] =>
  [1, 2, 3, 4, 5].map((pos) => {
    const uuid = Object.keys(posOf).find((one) => posOf[one] === pos);
    return HeroLO.get(HeroModule.Ins.getHero(uuid)?.code ?? 0)?.subType;
  });
const team = () => speciesAt(HeroModule.Ins.getUuid2BattlePosMap());
const board = () => speciesAt(openEditor.ui.formation.getCurFormationState().localUuid2PosMapCopy);

let openEditor: HeroFormationView;
async function edit(data?: object): Promise<void> {
  UIMgr.Ins.open(HeroFormationView, UILayerType.View, data);
  await onScreen("HeroFormationView");
  openEditor = UIMgr.Ins.getView(HeroFormationView)!;
  await until(() => cells().length);
}

const cells = (): Cell[] => openEditor.root.getComponentsInChildren(Cell);
const tapHero = (subType: number): void => trigger(cells().find(({ data }) => data.hero.uuid === uuidOf(subType))!.node);

function drag(from: number, to: number): void {
  const place = (pos: number) => openEditor.ui.formation.posNodes[pos - 1]!.toWorld();
  const steps = [["start", place(from)], ["move", place(to)], ["end", place(to)]] as const;
  for (const [type, { x, y }] of steps) TouchDispatcher.Ins.input(type, x, y);
  Stage.Ins.step(0.02);
}

/** Presses a button in the dialog of a hero who leaves, after choosing who takes over. */
async function decide(button: string, heir?: number): Promise<void> {
  await onScreen("HeroSelectView");
  const heirs = () => screen("HeroSelectView").getComponentsInChildren(HeroBagViewItem);
  const find = () => heirs().find(({ data }) => data.heroInfo!.uuid === uuidOf(heir!));
  if (heir) await until(find);
  if (heir) trigger(find()!.node);
  trigger(screen("HeroSelectView").find(button));
}

test("dogs dragged to other positions change places, on the server too", async () => {
  await edit();
  const [first, second, ...others] = team();
  drag(1, 2);
  await until(() => team()[0] === second);
  expect([team(), board()]).toEqual([[second, first, ...others], [second, first, ...others]]);
  await expectSameHoldings(game.demo);
});

test("who takes over inherits level and section, in the place of who left; a board below stays as it is", async () => {
  await edit({ moduleId: Feature.GuildFortressWarfield, formationType: FormationType.Moudle });
  tapHero(GENERAL);
  await until(() => TeamFormationModule.Ins.getUuid2PosMap(Feature.GuildFortressWarfield)[uuidOf(GENERAL)] === 1);
  const before = { ...HeroModule.Ins.getHeroBySubType(SHIBA)! };
  const gear = equipLevels(SHIBA);
  await edit();
  const pos = before.pos!;
  tapHero(SHIBA);
  await decide("btn_ok", GENERAL);
  await until(() => HeroModule.Ins.getHeroBySubType(GENERAL)!.pos === pos);
  await until(() => String(equipLevels(GENERAL)) === String(gear));
  expect(HeroModule.Ins.getHeroBySubType(GENERAL)).toMatchObject({ level: before.level, sectionLevel: before.sectionLevel });
  expect(HeroModule.Ins.getHeroBySubType(SHIBA)).toMatchObject({ level: 10, pos: 0 });
  expect(TeamFormationModule.Ins.getUuid2PosMap(Feature.GuildFortressWarfield)).toEqual({ [uuidOf(GENERAL)]: 1 });
  await expectSameHoldings(game.demo);
});

test("the last dog of a mode's team can be replaced, but not just leave", async () => {
  const mode = Feature.GuildFortressWarfield;
  await edit({ moduleId: mode, formationType: FormationType.Moudle });
  tapHero(HUSKY);
  await until(() => TeamFormationModule.Ins.getTeamInfoByModuleId(mode).fightCap);
  tapHero(HUSKY);
  await decide("btn_putDown");
  expect(game.notices).toContain("不能下阵所有狗将");
  await until(() => !UIMgr.Ins.isOpen("HeroSelectView"));
  tapHero(HUSKY);
  await decide("btn_ok", PRINCESS);
  await until(() => TeamFormationModule.Ins.getUuid2PosMap(mode)[uuidOf(PRINCESS)]);
  expect([board()[0], lineUp(game.demo, mode).map(({ uuid }) => uuid)]).toEqual([PRINCESS, [uuidOf(PRINCESS)]]);
});

test("a refused change is taken back", async () => {
  await edit();
  const before = board();
  // The server knows of a bond that the client hasn't heard of.
  changeHeroes(game.demo, { [uuidOf(SHIBA)]: { boundHeroUuid: uuidOf(HUSKY) } });
  drag(1, 3);
  expect(board()).not.toEqual(before);
  await until(() => game.notices.length);
  expect([board(), team()]).toEqual([before, before]);
});

test("partners of a bond don't share a team, whichever comes second", async () => {
  await edit({ moduleId: Feature.GuildFortressWarfield, formationType: FormationType.Moudle });
  const voidHero = HeroModule.Ins.getHeroBySubType(VOID)!;
  HeroModule.Ins.addHero({ ...voidHero, boundHeroUuid: uuidOf(GENERAL) });
  tapHero(GENERAL);
  await until(() => board()[0]);
  tapHero(VOID);
  expect(game.notices).toEqual(["羁绊绑定的狗将不能一起上阵"]);
});

test("in a numbered team a dog has the level of whom it stands for, who is then not free; a mode fights with it once chosen", async () => {
  const mode = Feature.EndlessTower;
  await edit({ moduleId: mode });
  openEditor.changeTeam(2);
  tapHero(DOBERMAN);
  await onScreen("BattleFormationMapChangePanel");
  const lenders = () => screen("BattleFormationMapChangePanel").getComponentsInChildren(BattleFormationMapChangePanelHeroItem);
  const lender = () => lenders().find(({ data }) => data.heroInfo.uuid === uuidOf(HUSKY));
  await until(lender);
  trigger(lender()!.node);
  const shown = () => BattleFormationModule.Ins.getTeamHero(2, uuidOf(DOBERMAN));
  await until(shown);
  const { level, sectionLevel } = HeroModule.Ins.getHeroBySubType(HUSKY)!;
  expect(shown()).toMatchObject({ level, sectionLevel, pos: 1, originalUuid: uuidOf(HUSKY) });

  tapHero(HUSKY);
  expect(game.notices).toContain("该狗将的等级已共享给队伍中的狗将，不能上阵");
  expect(Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(2))).toEqual([uuidOf(DOBERMAN)]);
  expect(lineUp(game.demo, mode)).toHaveLength(5);
  trigger(openEditor.root.find("btn_use"));
  await until(() => BattleFormationModule.Ins.getTeamId(mode) === 2);
  expect(lineUp(game.demo, mode).map(({ uuid, level: own }) => [uuid, own])).toEqual([[uuidOf(DOBERMAN), level]]);
  expect(lineUp(game.demo)).toHaveLength(5);
});

test("who replaces a dog of a numbered team has its place and level; one of the team is marked, and the two change", async () => {
  const places = () => placesOf(game.demo, 1).map(({ heroUuid, pos, originalHeroUuid }) => [heroUuid, pos, originalHeroUuid]);
  const [[first, pos, lender], [second, ...rest], ...others] = places() as [[string, number, string], [string, ...unknown[]], ...unknown[]];
  const choose = async (uuid: string): Promise<boolean> => {
    await waitAndTap("更换狗将");
    await onScreen("BattleFormationMapChangePanel");
    const cells = () => screen("BattleFormationMapChangePanel").getComponentsInChildren(BattleFormationMapChangePanelHeroItem);
    const cell = () => cells().find(({ data }) => data.heroInfo.uuid === uuid);
    await until(cell);
    const isMarked = cell()!.ui.onPosImg.active;
    trigger(cell()!.node);
    await until(() => places().some(([one, at]) => one === uuid && at === pos));
    return isMarked;
  };
  UIMgr.Ins.open("BattleFormationTeamHeroTrainView", UILayerType.View, { teamId: 1, heroUuid: first });
  await onScreen("BattleFormationTeamHeroTrainView");
  expect(await choose(second)).toBe(true);
  expect(places()).toEqual([[second, pos, lender], [first, ...rest], ...others]);
  const newcomer = [...HeroModule.Ins.heroList].find(({ uuid }) => !places().flat().includes(uuid!))!.uuid!;
  expect(await choose(newcomer)).toBe(false);
  expect(places()).toEqual([[newcomer, pos, lender], [first, ...rest], ...others]);
});

test("who leaves a numbered team to another member changes place and level with it", async () => {
  const placeOf = (subType: number) => {
    const { pos, originalHeroUuid } = placesOf(game.demo, 1).find(({ heroUuid }) => heroUuid === uuidOf(subType))!;
    return { pos, originalHeroUuid };
  };
  const [doberman, general] = [placeOf(DOBERMAN), placeOf(GENERAL)];
  await edit();
  openEditor.changeTeam(1);
  tapHero(DOBERMAN);
  await decide("btn_ok", GENERAL);
  await until(() => placeOf(GENERAL).pos === doberman.pos);
  expect([placeOf(GENERAL), placeOf(DOBERMAN)]).toEqual([doberman, general]);
});

test("a dog who stands for itself is trained from its team, also where the server leaves that out", async () => {
  const team = BattleFormationModule.Ins.getTeam(1)!;
  const dog = [...team.heroList!].find(({ uuid, originalUuid }) => uuid === originalUuid)!;
  dog.originalUuid = undefined;
  BattleFormationModule.Ins.updateAll([team]);
  UIMgr.Ins.open("BattleFormationTeamHeroTrainView", UILayerType.View, { teamId: 1, heroUuid: dog.uuid });
  await waitAndTap("去培养");
  await onScreen("HeroQuickTrainView");
});

test("a team has a name of its own, and gear that its dogs wear nowhere else", async () => {
  const [uuid, other] = Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1)) as [string, string];
  const team = () => BattleFormationModule.Ins.getTeam(1)!;
  const wornBy = (heroUuid: string) => BattleFormationModule.Ins._getTeamArtifactUuids(1, heroUuid);
  const toy = HeroArtifactModule.Ins.artifactList.find(({ num, heroUuid }) => num === 1 && heroUuid !== uuid && heroUuid !== other)!;
  const [rune] = [...RuneModule.Ins.runeList].filter(({ heroUuid, num = 0 }) => !heroUuid && num > 1);
  const powers = () => [HeroModule.Ins.getHero(uuid)!.fightCap!, BattleFormationModule.Ins.getTeamHero(1, uuid)!.fightCap!] as const;
  const [own, ofTeam] = powers();
  const ownToy = wornBy(other);

  changeTeamHero({ teamId: 1, heroUuid: other }, { heroArtifactUuids: [toy.uuid!] });
  await until(() => wornBy(other)[0] === toy.uuid);
  changeTeamHero({ teamId: 1, heroUuid: uuid }, { heroArtifactUuids: [toy.uuid!] });
  await until(() => wornBy(uuid)[0] === toy.uuid);
  expect(wornBy(other)).toEqual(ownToy);
  changeTeamHero({ teamId: 1, heroUuid: uuid }, { runeUuidInfos: [{ uuid: rune!.uuid, num: 2 }] });
  await until(() => teamRunes({ teamId: 1, heroUuid: uuid }).length === 2);
  expect(wornBy(uuid)).toEqual([toy.uuid]);
  const treasure = MagicalModule.Ins.wearable.find((one) => one.heroUuid !== uuid)!;
  changeTeamHero({ teamId: 1, heroUuid: uuid }, { magicalUuids: [treasure.uuid!] });
  await until(() => BattleFormationModule.Ins._getTeamMagicalUuids(1, uuid).includes(treasure.uuid!));
  expect(powers()[1]).toBeGreaterThan(ofTeam);
  expect([powers()[0], HeroArtifactModule.Ins.getArtifact(toy.uuid)]).toEqual([own, toy]);
  new MultiFormationSelecter(1).tryPutDownHero(uuid);
  await onScreen("HeroSelectView");
  const heirs = () => screen("HeroSelectView").getComponentsInChildren(HeroBagViewItem).map(({ data }) => data.heroInfo!);
  await until(() => heirs().length);
  const levelsInTeam = heirs().map((heir) => BattleFormationModule.Ins.getTrueTeamHeroInfo(1, heir.uuid!)!.level);
  expect(heirs().map(({ level }) => level)).toEqual(levelsInTeam);
  trigger(screen("HeroSelectView").find("origin"));
  await onScreen("CommonHeroInfoDetailView");
  expect(UIMgr.Ins.getView("CommonHeroInfoDetailView")).toMatchObject({ data: { runeList: { length: 2 }, equipList: { length: 4 } } });
  for (const name of ["CommonHeroInfoDetailView", "HeroSelectView"]) UIMgr.Ins.close(name, true);
  changeTeamHero({ teamId: 1, heroUuid: uuid }, { runeUuidInfos: [{ uuid: rune!.uuid, num: 20 }] });
  await until(() => game.notices.length);

  await edit();
  openEditor.changeTeam(1);
  openEditor.ui.teamList.getItemCompByIndex<HeroFormationViewMultiTeamItem>(1)!.node.emit(NodeEvent.TouchEnd);
  await onScreen("TeamNamePanel");
  (UIMgr.Ins.getView("TeamNamePanel") as TeamNamePanel).ui.input.enter("汪汪队");
  trigger(screen("TeamNamePanel").find("btn_confirm"));
  await until(() => team().teamName === "汪汪队" && !UIMgr.Ins.isOpen("TeamNamePanel"));
});

test("whoever gives each dog of a team the first toy and treasure on offer takes none from the others", async () => {
  const { Ins } = BattleFormationModule;
  const dogs = Object.keys(Ins.getUuid2BattlePosMap(1));
  const letThrough = holdAnswers();
  for (const heroUuid of dogs) {
    openScreen("BattleFormationArtifactSelectView", { teamId: 1, heroUuid: heroUuid! });
    await onScreen("BattleFormationArtifactSelectView");
    const { cb, toyInfo } = screen("BattleFormationArtifactSelectView").getComponentInChildren(ToyItemComp)!.data;
    cb!(toyInfo);
    openScreen("BattleFormationMagicalSelectView", { teamId: 1, heroUuid });
    await onScreen("BattleFormationMagicalSelectView");
    trigger(screen("BattleFormationMagicalSelectView").find("selectBtn"));
  }
  letThrough();
  await answered();
  expect(dogs.map((uuid) => [Ins._getTeamArtifactUuids(1, uuid).length, Ins._getTeamMagicalUuids(1, uuid).length])).toEqual(
    dogs.map(() => [1, 1]),
  );
});

test("a new toy joins the list that is open for a dog of a team", async () => {
  const [heroUuid] = Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1));
  openScreen("BattleFormationArtifactSelectView", { teamId: 1, heroUuid: heroUuid! });
  await onScreen("BattleFormationArtifactSelectView");
  const { list } = UIMgr.Ins.getView<BattleFormationArtifactSelectView>("BattleFormationArtifactSelectView")!.ui;
  const count = list.dataProvider.length;
  settle(game.demo, [], [[Entity.EEntityTypeHeroArtifact, 60000501, 1]]);
  await until(() => list.dataProvider.length > count);
  expect(UIMgr.Ins.isOpenAndShowed("BattleFormationArtifactSelectView")).toBe(true);
});

test("a team for the screen's opener stays as the player has lined it up until it is confirmed", async () => {
  const confirmed: string[][] = [];
  const heroes = [HUSKY, PRINCESS, GENERAL].map((subType) => HeroModule.Ins.getHeroBySubType(subType)!);
  // Refuses the first line-up.
  const confirmCb = (formation: Iterable<[number, string]>): boolean => confirmed.push(Array.from(formation, ([, uuid]) => uuid)) > 1;
  const request = { heroList: heroes, getUuid2PosMap: () => ({ [uuidOf(HUSKY)]: 2 }), confirmCb, openSource: "war" };
  UIMgr.Ins.open(CommonSimpleFormationView, UILayerType.View, request);
  await onScreen("CommonSimpleFormationView");
  openEditor = UIMgr.Ins.getView(CommonSimpleFormationView) as never;
  await until(() => cells().length === 3);
  tapHero(PRINCESS);
  expect(cells().map(({ data }) => data.hero.uuid)).toEqual(heroes.map(({ uuid }) => uuid));
  HeroModule.Ins.addHero({ ...heroes[0]! });
  trigger(openEditor.root.find("confirmBtn"));
  expect([board().slice(0, 2), confirmed[0]?.length, UIMgr.Ins.isOpen("CommonSimpleFormationView")]).toEqual([[PRINCESS, HUSKY], 2, true]);
  CommonModule.Ins.dispatchEvent(CommonModuleEventType.RefreshCommonSimpleFormationView, "another");
  expect(board()[0]).toBe(PRINCESS);
  CommonModule.Ins.dispatchEvent(CommonModuleEventType.RefreshCommonSimpleFormationView, "war");
  expect(board().slice(0, 2)).toEqual([undefined, HUSKY]);
  trigger(openEditor.root.find("confirmBtn"));
  await until(() => !UIMgr.Ins.isOpen("CommonSimpleFormationView"));
});
