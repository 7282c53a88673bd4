// Runs tools/NAME.ts in plain Node, compiled as the client is. Installs what is missing first.
import { spawnSync } from "node:child_process";
import { copyFileSync, existsSync, readFileSync, rmSync } from "node:fs";
import { dirname } from "node:path";
import { fileURLToPath } from "node:url";

const root = dirname(dirname(fileURLToPath(import.meta.url)));
process.chdir(root);

const needed = JSON.parse(readFileSync("package.json", "utf8")).engines.node.replace(">=", "");
if (process.versions.node.localeCompare(needed, "en", { numeric: true }) < 0) {
  console.error(`This needs Node ${needed} or newer, and runs on ${process.versions.node}.`);
  process.exit(1);
}

const installed = "node_modules/.installed-lock.json";
const isInstalled =
  // What npm writes last.
  existsSync("node_modules/.package-lock.json") &&
  // Left out where npm takes only what isn't for development.
  existsSync("node_modules/vite") &&
  existsSync(installed) &&
  readFileSync(installed, "utf8") === readFileSync("package-lock.json", "utf8");
if (!isInstalled) {
  console.log("installing packages …");
  // On Windows, npm is found by a shell alone. Playing takes the packages for development, too.
  const { status } = spawnSync("npm ci --include=dev --no-audit --no-fund", { stdio: "inherit", shell: true });
  if (status !== 0) {
    console.error("The packages aren't installed: try again.");
    process.exit(1);
  }
  copyFileSync("package-lock.json", installed);
}

const [name, ...args] = process.argv.slice(2);
if (!existsSync(`tools/${name}.ts`)) {
  console.error(`name a tool: there is no tools/${name ?? "NAME"}.ts`);
  process.exit(1);
}
// As a whole: a tool has up to 1,500 files.
const outDir = `.cache/tools/${process.pid}`;
try {
  const { default: tool } = await load();
  await tool(args);
} catch (/** @type {any} */ error) {
  const isFull = /no space left/i.test(error);
  console.error(isFull ? "The disk is full: make some room, then try again." : error.name === "Advice" ? error.message : error);
  process.exit(1);
}

async function load() {
  const { build } = await import("vite");
  try {
    await build({
      configFile: false,
      root,
      logLevel: "error",
      resolve: { tsconfigPaths: true },
      build: {
        ssr: `tools/${name}.ts`,
        outDir,
        copyPublicDir: false,
        sourcemap: true,
        rolldownOptions: { output: { keepNames: true, codeSplitting: false } },
      },
    });
    // What the tool builds itself is for whom it says.
    delete process.env.NODE_ENV;
    process.setSourceMapsEnabled(true);
    return await import(`../${outDir}/${name}.js`);
  } finally {
    rmSync(outDir, { recursive: true, force: true });
  }
}
