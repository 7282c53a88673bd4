import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { GuildFortressBattleEvent as Event } from "@/module/guildFortress/battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import {
  EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as Doing, MemberStateBroadcastP_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { startOfServerDay } from "@/rules/serverZone";
import type { Member, WarField } from "../../../server/fortress/field";
import { fieldsNow } from "../../../server/fortress/life";
import { war as warRecord } from "../../../server/fortress/war";
import type { World } from "../../../server/World";
import { until } from "../../support/client";
import { diamonds, startGame, touch } from "../../support/game";

const WEDNESDAY = 3;
const war = (): GuildFortressBattleMgr => GuildFortressBattleMgr.Ins;
const isReady = (): unknown => war().myPlayerInfo && war().getCubePos(0)[0] === 0;

let field: WarField;
let me: Member;
/** Next door to the player's home. */
let base: number;

/** It's noon. All others are away, and a camp next door is free. */
function prepare(world: World): void {
  world.skip(startOfServerDay(world.now) + 12 * 3600 - world.now);
  field = fieldsNow(world).find(({ record }) => record.members[world.demo.playerId])!;
  me = field.record.members[world.demo.playerId]!;
  for (const member of field.members) if (member !== me) Object.assign(member, { doing: Doing.Dead, end: world.now + 1e6 });
  const camps = [...field.land.map.builds].flatMap(([id, { buildType }]) => ([Kind.SmlBase, Kind.MidBase].includes(buildType) ? id : []));
  for (const [id, grid] of Object.entries(field.record.grids)) if (camps.includes(Number(id))) Object.assign(grid, { owner: 0, hp: 10 });
  const far = (id: number): number => field.findPath(me.gridId, id, me.guildId).length;
  base = camps.sort((a, b) => far(a) - far(b))[0]!;
}

const game = startGame("demo", isReady, ({ world }) => prepare(world), WEDNESDAY);

const doing = (state: State): Promise<void> => until(() => war().myPlayerInfo!.curState === state, 15);

async function choose(build: number): Promise<void> {
  war().dispatchEvent(Event.ClickBuild, build);
  await until(() => UIMgr.Ins.getView("GuildFortressMainView")!.getElm("buildInfoBg")!.y === 0, 15);
}

test("from the guild's yard into battle: who lines up and marches next door takes the camp there", async () => {
  const { world } = game.server;
  await touch("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  await choose(base);
  await touch("开始行军");
  await doing(State.Move);
  const before = diamonds();
  await touch("加速行军", "立即加速");
  await until(() => diamonds() === before - 10, 15);
  world.skip(war().getSurplusMoveTime(me.playerId));
  await doing(State.StandBy);
  await touch("开始进攻");
  await doing(State.Fight);
  world.skip(30);
  await until(() => war().getBuildInfo(base)!.guildId === me.guildId, 15);
  expect(war().getTileColor(base)).toBe(war().getGuildColor(me.guildId));
  expect(war().myPlayerInfo!.curPower).toBe(95);
});

test("who falls against a stronger team comes back at once for diamonds", async () => {
  const { world } = game.server;
  // Residents stand still.
  warRecord(world).lived = world.now + 1e6;
  await touch("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  me.power = 10;
  await choose(base);
  await touch("开始行军");
  await doing(State.Move);
  world.skip(war().getSurplusMoveTime(me.playerId));
  await doing(State.StandBy);
  const [rival] = field.members.filter(({ guildId }) => guildId !== me.guildId).sort((a, b) => b.fightCap - a.fightCap) as [Member];
  Object.assign(rival, { doing: Doing.Normal, end: 0, gridId: base });
  field.tell(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(rival) });
  await touch("敌方 1", "operateBtn");
  await doing(State.Fight);
  world.skip(15);
  await doing(State.Dead);
  const before = diamonds();
  // The banner takes its place a frame later.
  await until(() => UIMgr.Ins.getView("GuildFortressMainView")!.getElm("rebornTipsGp")!.y);
  await touch("rebornRightNowBtn");
  await until(() => diamonds() === before - 20, 15);
  await touch("confirmBtn");
  await doing(State.StandBy);
});
