import { type Class, type NewExpression, type Node, parseSync, type Program, Visitor } from "oxc-parser";
import { classesOf, screensNamed } from "./screens";

/** The layers ("rooms") of `src` from the bottom up. Each uses those before it. Proxies are on the features' layer, as replies go there. */
const ROOMS = [
  ["extension/basecore", "extension/log"],
  ["platform"],
  ["engine"],
  ["extension"],
  ["config", "proxy/proto", "proxy/ModuleIds.ts", "proxy/proxy.ts", "module/common/entites"],
  ["rules"],
  ["core", "module/notice"],
  ["component"],
  ["module", "proxy"],
  ["main.ts", "game.ts", "screens.ts", "classes.d.ts", "mapEditor", "bench.ts", "battleBench.ts", "madeUpWar.ts", "mapBench.ts"],
];

/** Features loaded with the login screen. All others come with the game. */
const LOGIN = ["login", "popMessage", "rg", "setting", "tooltip", "common/CommonTipsDialog.ts", "common/openScreen.ts"];

/** Files of the features that `game.ts` loads. The rest comes with `screens.ts`. */
const EARLY = /^module\/((activity|battle|common|guide|hangup|main|net|story)\/.*|.*\/([a-z]|\w+(Module|Moudle|Entit))[^/]*)$/;

const ENTRY = "main.ts";
const PIXI = ["engine/render/", "platform/"];

interface Link {
  to: string;
  /** Local names of the imports. */
  names: string[];
  line: number;
}

interface File {
  path: string;
  program: Program;
  /** Imported modules, without type imports. */
  links: Link[];
  packages: Link[];
  line(at: number): number;
}

/** Checks the files of `src`, given by relative path. Returns each fault with its place and what to do instead. */
export function check(sources: ReadonlyMap<string, string>): string[] {
  const files = readAll(sources);
  const reachOf = reachIn(files);
  const faultsOfFiles = [...files.values()].flatMap((file) => [
    ...upwardImports(file), ...rendererImports(file), ...lateRegistrations(file), ...circularBases(file, reachOf), ...lastingState(file),
  ]);
  return [...faultsOfFiles, ...mutualImports(files, reachOf), ...gameInLogin(files), ...unknownScreens(files)];
}

/** Reports circular imports in the server, where none are allowed. */
export function serverCircles(sources: ReadonlyMap<string, string>): string[] {
  const files = readAll(sources);
  return [...mutualImports(files, reachIn(files), (path) => path)];
}

const readAll = (sources: ReadonlyMap<string, string>): Map<string, File> =>
  new Map([...sources].map(([path, text]) => [path, read(path, text, sources)]));

function read(path: string, text: string, sources: ReadonlyMap<string, string>): File {
  const { module, program, errors } = parseSync(path, text);
  if (errors.length) throw new Error(`${path}: ${errors[0]!.message}`);
  const line = (at: number): number => text.slice(0, at).split("\n").length;
  const file: File = { path, program, links: [], packages: [], line };
  const addLink = (request: string, position: number, names: string[] = []): void => {
    const sourceFile = resolve(path, request, sources);
    const links = sourceFile ? file.links : file.packages;
    links.push({ to: sourceFile ?? request, names, line: line(position) });
  };
  for (const { moduleRequest, entries, start } of module.staticImports) {
    const values = entries.filter((entry) => !entry.isType);
    if (values.length || !entries.length) addLink(moduleRequest.value, start, values.map((entry) => entry.localName.value));
  }
  for (const { moduleRequest, isType, start } of module.staticExports.flatMap(({ entries }) => entries)) {
    if (moduleRequest && !isType) addLink(moduleRequest.value, start);
  }
  return file;
}

function resolve(from: string, request: string, sources: ReadonlyMap<string, string>): string | undefined {
  const isFromRoot = request.startsWith("@/");
  if (!isFromRoot && !request.startsWith(".")) return undefined;
  const url = isFromRoot ? new URL(request.slice(2), "file:///") : new URL(request, `file:///${from}`);
  const path = url.pathname.slice(1);
  return [path, `${path}.ts`].find((candidate) => sources.has(candidate));
}

const under = (path: string, room: string): boolean => path === room || path.startsWith(`${room}/`);
const level = (path: string): number => ROOMS.findIndex((rooms) => rooms.some((room) => under(path, room)));
const isFeature = (path: string): boolean => level(path) === level("module") && !LOGIN.some((name) => under(path, `module/${name}`));

function* upwardImports({ path, links }: File): Generator<string> {
  if (level(path) < 0) yield `${path}: belongs to no room; move it into one of ${ROOMS.flat().join(", ")}`;
  for (const { to, line } of links.filter((link) => level(link.to) > level(path))) {
    yield `${path}:${line}: can't use ${to} from above it; move that down, or ask for it through a port that it fills`;
  }
}

function* rendererImports({ path, packages }: File): Generator<string> {
  if (PIXI.some((folder) => path.startsWith(folder))) return;
  for (const { line } of packages.filter(({ to }) => under(to, "pixi.js"))) {
    yield `${path}:${line}: only engine/render knows the renderer; describe what to draw with a component and draw it there`;
  }
}

/** Reports code that registers itself or is vital, but is only loaded with the screens. */
function* lateRegistrations({ path, program, line }: File): Generator<string> {
  if (!isFeature(path) || !under(path, "module") || EARLY.test(path)) return;
  for (const statement of program.body) {
    const declared = statement.type === "ExportNamedDeclaration" ? statement.declaration : statement;
    const cls = declared?.type === "ClassDeclaration" ? declared : undefined;
    const marks = cls?.decorators.map(({ expression }) => identifiers(expression)[0]) ?? [];
    const fields = cls?.body.body.flatMap((member) => (member.type === "PropertyDefinition" ? identifiers(member.key)[0] : [])) ?? [];
    const place = `${path}:${line(statement.start)}`;
    if (statement.type === "ExpressionStatement" || marks.some((name) => name !== "RefClass")) {
      yield `${place}: registers itself, but only comes with the screens; put this into a file in small letters`;
    } else if (fields.includes("isVital")) {
      yield `${place}: is vital, but only comes with the screens; bring it with game.ts`;
    }
  }
}

/** All modules that a module imports, directly or not, nearest first, each with its importer. */
type Reach = ReadonlyMap<string, string>;

function reach(from: string, files: ReadonlyMap<string, File>): Reach {
  const importers = new Map([[from, ""]]);
  // The loop also visits the entries that it adds.
  for (const path of importers.keys()) {
    for (const { to } of files.get(path)!.links) {
      if (!importers.has(to)) importers.set(to, path);
    }
  }
  return importers;
}

function reachIn(files: ReadonlyMap<string, File>): (path: string) => Reach {
  const known = new Map<string, Reach>();
  return (path) => {
    const reached = known.get(path) ?? reach(path, files);
    known.set(path, reached);
    return reached;
  };
}

/** Returns the imports that lead to a module: `a.ts → b.ts → c.ts`. */
function importChain(to: string, importers: Reach): string {
  const importer = importers.get(to);
  return importer ? `${importChain(importer, importers)} → ${to}` : to;
}

/** Returns the part that a file belongs to: its feature, or below the features the file itself. */
const partOfClient = (path: string): string | undefined =>
  /^module\/([^/]+)\//.exec(path)?.[1] ?? (level(path) < level("module") ? path : undefined);

/** Reports circular imports between parts. They are only allowed within a feature and its proxies. */
function* mutualImports(files: ReadonlyMap<string, File>, reachOf: (path: string) => Reach, partOf = partOfClient): Generator<string> {
  const reported = new Set<string>();
  for (const path of files.keys()) {
    if (!partOf(path) || reported.has(path)) continue;
    const reached = reachOf(path);
    const circle = [...reached.keys()].filter((other) => reachOf(other).has(path));
    const otherPart = circle.find((other) => partOf(other) && partOf(other) !== partOf(path));
    if (!otherPart) continue;
    for (const file of circle) reported.add(file);
    const chainBack = importChain(path, reachOf(otherPart)).slice(otherPart.length);
    yield `${path}: files import each other (${importChain(otherPart, reached)}${chainBack}); have the lower one ask through a port`;
  }
}

/** Reports classes whose base class imports them: depending on the load order, one of the two is undefined. */
function* circularBases(file: File, reachOf: (path: string) => Reach): Generator<string> {
  const classes: Class[] = [];
  const addClass = (found: Class): void => void classes.push(found);
  new Visitor({ ClassDeclaration: addClass, ClassExpression: addClass }).visit(file.program);
  for (const { superClass, id, start } of classes) {
    const names = superClass ? identifiers(superClass) : [];
    for (const { to } of file.links.filter((link) => link.names.some((name) => names.includes(name)))) {
      const reached = reachOf(to);
      if (!reached.has(file.path)) continue;
      const fault = `${id?.name ?? "a class"} extends a class that imports it (${importChain(file.path, reached)})`;
      yield `${file.path}:${file.line(start)}: ${fault}; have the base ask through a port`;
    }
  }
}

/** Returns the identifiers in an expression such as `Listening(BaseLog)`. */
function identifiers(expression: Node): string[] {
  if (expression.type === "Identifier") return [expression.name];
  if (expression.type === "MemberExpression") return identifiers(expression.object);
  return expression.type === "CallExpression" ? [expression.callee, ...expression.arguments].flatMap(identifiers) : [];
}

function* gameInLogin(files: ReadonlyMap<string, File>): Generator<string> {
  if (!files.has(ENTRY)) return;
  const reached = reach(ENTRY, files);
  const game = [...reached.keys()].find((path) => path === "game.ts" || isFeature(path));
  if (!game) return;
  const fault = `brings the game into the login (${importChain(game, reached)})`;
  yield `${ENTRY}: ${fault}; import that from game.ts, or ask for it through a port that it fills`;
}

/** Reports names of screens that don't exist, which would otherwise only fail on opening. */
function* unknownScreens(files: ReadonlyMap<string, File>): Generator<string> {
  const known = new Set([...files.values()].flatMap(({ program }) => classesOf(program)));
  for (const { path, program, line } of files.values()) {
    for (const { name, position } of screensNamed(program)) {
      if (!known.has(name)) yield `${path}:${line(position)}: there is no screen ${name}`;
    }
  }
}

const HOLDERS = ["Map", "Set", "WeakMap", "WeakSet", "Array"];
const isHolder = (value?: Node | null): value is NewExpression =>
  value?.type === "NewExpression" && identifiers(value.callee).some((name) => HOLDERS.includes(name));
const CHANGES = ["set", "add", "delete", "clear", "push", "pop", "shift", "unshift", "splice", "sort", "reverse", "fill"];
const ADVICE = "keep it in an object behind `ins` or in a `State`, which a restart empties, or mark it as `lasting`";

/** Reports state that a module keeps outside of `ins` and `State`. */
function lastingState({ path, program, line }: File): string[] {
  const faults: string[] = [];
  const report = (node: Node, fault: string): void => void faults.push(`${path}:${line(node.start)}: ${fault}; ${ADVICE}`);
  /** Names of the module's objects and lists. */
  const holders = new Set<string>();
  for (const statement of program.body) {
    const declared = statement.type === "ExportNamedDeclaration" ? statement.declaration : statement;
    if (declared?.type !== "VariableDeclaration" || declared.declare) continue;
    if (declared.kind !== "const") report(declared, `a module's \`${declared.kind}\` outlives a restart`);
    for (const { id, init } of declared.declarations) {
      const canChange = init?.type === "ObjectExpression" || init?.type === "ArrayExpression" || isHolder(init);
      if (canChange && id.type === "Identifier") holders.add(id.name);
    }
  }

  // A parameter of the same name may mean something else.
  let depth = 0;
  const enter = (node: { params: Node[] }): void => {
    depth++;
    for (const name of node.params.flatMap(identifiers)) holders.delete(name);
  };
  const leave = (): void => void depth--;
  const change = (node: Node, target: Node): void => {
    const [name] = target.type === "MemberExpression" ? identifiers(target) : [];
    if (depth && name && holders.has(name)) report(node, `\`${name}\` changes and outlives a restart`);
  };
  new Visitor({
    FunctionDeclaration: enter,
    "FunctionDeclaration:exit": leave,
    FunctionExpression: enter,
    "FunctionExpression:exit": leave,
    ArrowFunctionExpression: enter,
    "ArrowFunctionExpression:exit": leave,
    AssignmentExpression: (node) => change(node, node.left),
    UpdateExpression: (node) => change(node, node.argument),
    UnaryExpression: (node) => node.operator === "delete" && change(node, node.argument),
    CallExpression: (node) => {
      const { callee } = node;
      if (callee.type !== "MemberExpression" || callee.property.type !== "Identifier") return;
      if (CHANGES.includes(callee.property.name)) change(node, callee);
    },
    PropertyDefinition: (node) => {
      const filled = isHolder(node.value) && !node.value.arguments.length;
      if (node.static && !node.declare && (!node.readonly || filled)) report(node, "a static field outlives a restart");
    },
  }).visit(program);
  return faults;
}
