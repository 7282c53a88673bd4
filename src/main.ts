import { UIMgr } from "./core/manager/UIMgr";
import { startHost } from "./engine/render/host";
import { Main } from "./module/login/Main";
import type { Host } from "./platform/host";

const page = globalThis as Host;
// The game's code comes while the player looks at the login screen.
page.loadMain ??= async (done) => {
  const { start } = await import("./game");
  start();
  done();
};
await startHost(document.body);
Main.boot();

// For those who look from outside, such as the browser test: which screens stand.
setInterval(() => (document.body.dataset.screens = UIMgr.Ins.shownNames.join(" ")), 200);
