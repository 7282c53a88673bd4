import { beforeEach, expect, test } from "vitest";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { BaseItemType } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import type { GameSprite } from "@/extension/game/GameSprite";
import "@/extension/game/GameSpine";
import "@/extension/game/MathLabel";
import { BaseItemRenderData } from "@/module/common/entites/BaseItemRenderData";
import { EntityActionType } from "@/module/common/entites/EntityActionType";
import type { IEntityDataLoader } from "@/module/common/entites/entities";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import data from "../../assets/resources/prefabs/common/item.json";
import stars from "../../assets/resources/prefabs/common/stars.json";
import { show, step, tap } from "../support/scene";

const prefab = (): Prefab => new Prefab(data, new Map([["resources/prefabs/common/stars", new Prefab(stars)]]));
const look = (parts: Partial<BaseItemRenderData>): BaseItemRenderData => Object.assign(new BaseItemRenderData(), parts);
const loader = (parts: Partial<BaseItemRenderData>, type = Entity.EEntityTypeItem, more: object = {}): IEntityDataLoader =>
  ({ type, getItemRenderData: () => look(parts), hasDetails: () => true, ...more }) as never;

let scene: Node;
let item: BaseItem;
beforeEach(() => {
  scene = show({});
  const node = prefab().instantiate("cell");
  scene.addChild(node);
  item = node.getComponent(BaseItem)!;
});

const pictures = (): string[] =>
  [item.icon, item.frame, item.leftType, item.rightType, item.iconFrame].map((sprite: GameSprite | null) => sprite!.source);
const texts = (): unknown[] =>
  [item.num, item.level, item.itemName, item.runeLevel, item.specialLevel].map((label) => label!.node.activeInHierarchy && label!.string);

test("a cell shows what its loader says, and nothing of it once it is emptied", () => {
  const all = {
    icon: "i",
    frame: "f",
    leftType: "l",
    rightType: "r",
    iconFrame: "o",
    num: 123456,
    level: 0,
    name: "Rex",
    specialLevel: 7,
    effect: "e",
    effectAnim: "glow",
  };
  item.isShowNameLabel = true;
  item.loader = loader({ ...all, iconPos: { x: 3, y: 4 }, iconScale: 2, starInfo: { starLevel: 7, gap: -2 } });
  expect([pictures(), texts()]).toEqual([["i", "f", "l", "r", "o"], ["12.34万", "0", "Rex", false, "7"]]);
  expect([item.icon!.node.x, item.icon!.node.scale, item.effect!.source, item.effect!.action]).toEqual([3, 2, "e", "glow"]);
  const line = item.starParent!.children[0]!;
  expect([line.active, line.children.filter(({ active }) => active).length, line.width]).toEqual([true, 2, 78]);
  item.isShowNumLabel = item.isShowLevelLabel = item.isShowNameLabel = false;
  expect(texts()).toEqual([false, false, false, false, "7"]);

  item.reset();
  item.isShowNumLabel = true;
  expect([pictures(), texts(), line.active, item.effect!.source]).toEqual([
    ["", "", "", "", ""],
    [false, false, false, false, false],
    false,
    "",
  ]);
  item.loader = loader({ starInfo: { starLevel: 1 } });
  expect(item.starParent!.children).toEqual([line]);
});

test.each([
  [Entity.EEntityTypeRune, 3, "Ⅲ"],
  [Entity.EEntityTypeRune, -1, false],
  [Entity.EEntityTypeItem, 3, false],
])("only runes have a grade: type %i with %i shows %s", (type, runeLevel, shown) => {
  item.loader = loader({ runeLevel }, type);
  expect(texts()[3]).toBe(shown);
  const { node, outlineColor, outlineWidth } = item.runeLevel!;
  if (shown) expect([node.y, node.color, outlineColor, outlineWidth]).toEqual([-35, 0xffffff, 0, 3]);
});

test("a hidden cell draws when it is shown, as its style asks", () => {
  const asked: BaseItemType[] = [];
  item.node.active = false;
  item.itemType = BaseItemType.Plus;
  item.loader = loader({}, undefined, { getItemRenderData: (type: BaseItemType) => (asked.push(type), look({ icon: "i" })) });
  expect([asked, item.icon!.source]).toEqual([[], ""]);
  item.node.active = true;
  expect([asked, item.icon!.source]).toEqual([[BaseItemType.Plus], "i"]);
});

test("a tap opens the details beside the cell only where that is allowed, and always reaches what is around it", () => {
  const shown: unknown[] = [];
  const around = new Node("row");
  around.setSize(400, 400);
  let rows = 0;
  around.on("touch-end", () => rows++);
  scene.addChild(around);
  around.addChild(item.node);
  item.actionType = EntityActionType.Detial_Reward;
  item.loader = loader({}, undefined, { showDetails: (...args: unknown[]) => shown.push(args) });
  tap(item.node);
  item.touchEnable = true;
  tap(item.node);
  step(0.2);
  item.touchEnable = false;
  tap(item.node);
  expect([shown, rows]).toEqual([[[EntityActionType.Detial_Reward, expect.objectContaining({ width: expect.any(Number) })]], 3]);
});
