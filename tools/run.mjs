// Runs tools/NAME.ts in plain Node: the same compiler and paths as the client's build. Installs what is missing first.
import { spawnSync } from "node:child_process";
import { copyFileSync, existsSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import { fileURLToPath } from "node:url";

const root = dirname(dirname(fileURLToPath(import.meta.url)));
process.chdir(root);

const installed = "node_modules/.installed-lock.json";
if (!existsSync(installed) || readFileSync(installed, "utf8") !== readFileSync("package-lock.json", "utf8")) {
  console.log("installing packages …");
  const { status } = spawnSync("npm", ["ci", "--no-audit", "--no-fund"], { stdio: "inherit", shell: process.platform === "win32" });
  if (status) process.exit(status);
  copyFileSync("package-lock.json", installed);
}

const [name, ...args] = process.argv.slice(2);
if (!existsSync(`tools/${name}.ts`)) {
  console.error(`name a tool: there is no tools/${name ?? "NAME"}.ts`);
  process.exit(1);
}
const { createRunnableDevEnvironment, resolveConfig } = await import("vite");
const config = await resolveConfig(
  {
    configFile: false,
    root,
    resolve: { tsconfigPaths: true },
    environments: {
      tools: { consumer: "server", dev: { moduleRunnerTransform: true }, resolve: { external: true, conditions: ["node"] } },
    },
  },
  "serve",
);
const environment = createRunnableDevEnvironment("tools", config, { runnerOptions: { hmr: false }, hot: false });
await environment.init();
const module = await environment.runner.import(`${root}/tools/${name}.ts`);
try {
  await module.default(args);
} catch (/** @type {any} */ error) {
  console.error(error.name === "Advice" ? error.message : error);
  process.exit(1);
}
