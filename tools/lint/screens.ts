import { type Node, type Program, Visitor } from "oxc-parser";

const BY_NAME = ["openScreen", "openMode", "jumpTo", "MenuState"];
const OF_MANAGER = ["open", "close", "isOpen", "isOpenAndShowed", "getView"];

const isManager = (node: Node): boolean =>
  node.type === "MemberExpression" && node.object.type === "Identifier" && ["UIMgr", "JumpMgr"].includes(node.object.name);

function takesScreen(callee: Node): boolean {
  if (callee.type === "Identifier") return BY_NAME.includes(callee.name);
  if (callee.type !== "MemberExpression" || callee.property.type !== "Identifier") return false;
  const { name } = callee.property;
  return BY_NAME.includes(name) || (OF_MANAGER.includes(name) && isManager(callee.object));
}

/** Returns the screens that a file names in strings, with their positions. */
export function screensNamed(program: Program): { name: string; position: number }[] {
  const screens: { name: string; position: number }[] = [];
  const addScreen = ({ callee, arguments: [first] }: { callee: Node; arguments: Node[] }): void => {
    if (first?.type !== "Literal" || typeof first.value !== "string" || !takesScreen(callee)) return;
    screens.push({ name: first.value, position: first.start });
  };
  new Visitor({ CallExpression: addScreen, NewExpression: addScreen }).visit(program);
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
