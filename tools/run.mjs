// Runs tools/NAME.ts in plain Node: the same compiler and paths as the client's build.
import { fileURLToPath } from "node:url";
import { createRunnableDevEnvironment, resolveConfig } from "vite";

const [name, ...args] = process.argv.slice(2);
const config = await resolveConfig(
  {
    configFile: false,
    root: fileURLToPath(new URL("..", import.meta.url)),
    resolve: { tsconfigPaths: true },
    environments: { tools: { consumer: "server", dev: { moduleRunnerTransform: true }, resolve: { external: true, conditions: ["node"] } } },
  },
  "serve",
);
const environment = createRunnableDevEnvironment("tools", config, { runnerOptions: { hmr: false }, hot: false });
await environment.init();
const module = await environment.runner.import(fileURLToPath(new URL(`${name}.ts`, import.meta.url)));
await module.default(args);
