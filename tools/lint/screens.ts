import { type Node, type Program, Visitor } from "oxc-parser";

const OF_MANAGER = ["open", "jumpTo", "close", "isOpen", "isOpenAndShowed", "getView"];

const isManager = (node: Node): boolean =>
  node.type === "MemberExpression" && node.object.type === "Identifier" && ["UIMgr", "JumpMgr"].includes(node.object.name);

const takesScreen = (callee: Node): boolean =>
  callee.type === "MemberExpression" &&
  callee.property.type === "Identifier" &&
  OF_MANAGER.includes(callee.property.name) &&
  isManager(callee.object);

/** Returns the screens that a file names to their manager, with their positions. The compiler checks those in `openScreen`. */
export function screensNamed(program: Program): { name: string; position: number }[] {
  const screens: { name: string; position: number }[] = [];
  new Visitor({
    CallExpression({ callee, arguments: [first] }) {
      if (first?.type !== "Literal" || typeof first.value !== "string" || !takesScreen(callee)) return;
      screens.push({ name: first.value, position: first.start });
    },
  }).visit(program);
  return screens;
}

/** Returns the names of the classes declared in a file. */
export function classesOf(program: Program): string[] {
  const names: string[] = [];
  new Visitor({
    ClassDeclaration({ id }) {
      if (id) names.push(id.name);
    },
  }).visit(program);
  return names;
}
