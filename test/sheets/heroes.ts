import { type HeroAttr, HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import type { Component } from "@/engine/Component";
import type { NodeData } from "@/engine/Prefab";
import type { Node } from "@/engine/Node";
import { HeroSkillAwakeComp, type SkillAwakeData } from "@/module/heroSkill/HeroSkillAwakeComp";
import { SkillItemComponent, type SkillItemData } from "@/module/heroSkill/SkillItemComponent";
import type { Sheet } from "../support/sheets";

const use = (name: string): NodeData => ({ use: `resources/prefabs/common/${name}` });
type Widget<D> = new () => Component & { data: D };
const fed = <D>(name: string, type: Widget<D>, data: D): Sheet[string] => [
  use(name),
  (node) => void (node.getComponent(type)!.data = data),
];
const skill = (data: SkillItemData): Sheet[string] => fed("skill_item", SkillItemComponent, data);
const awake = (data: SkillAwakeData): Sheet[string] => fed("skill_awake", HeroSkillAwakeComp, data);
const attr = (data: HeroAttr): Sheet[string] => fed("attr_item", HeroAttrItemComponent, data);
const model = (code: number): Sheet[string] => [
  { size: [200, 240], children: { model: { at: [0, -100], RoleSpine: {}, HeroDynamicModel: {} } } },
  (node: Node) => void (node.find("model")!.getComponent(HeroDynamicModel)!.code = code),
];

export default {
  "active skill": skill({ code: 12010011 }),
  passive: skill({ code: 12010012 }),
  locked: skill({ code: 12010013, unlock: false }),
  "no mark": skill({ code: 12010014, showSkillType: false }),
  awakened: awake({ code: 12010016, heroCurAwakedLevel: 2, skillAwakeLevel: 1, isShowAwakeLb: true }),
  "not yet": awake({ code: 12010013, heroCurAwakedLevel: 1, skillAwakeLevel: 2 }),
  attribute: attr({ type: 1, value: 1234500 }),
  gain: attr({ type: 2, value: 56700, valuePrefix: "+", valueTxtColor: 0x9df27a }),
  hero: model(41000001),
  void: model(41001000),
  creep: model(9002001),
  boss: model(9002213),
} satisfies Sheet;
