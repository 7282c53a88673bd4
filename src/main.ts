import { UIMgr } from "./core/manager/UIMgr";
import { PopMgr } from "./core/popMessage/PopMgr";
import { SDKMgr } from "./core/utils/SDKMgr";
import { startHost } from "./engine/render/host";
import { i18n } from "./extension/language/i18n";
import { UIEventType } from "./extension/view/ViewEnums";
import { LoginMgr } from "./module/login/LoginMgr";
import { LoginView } from "./module/login/LoginView";
import { Main } from "./module/login/Main";
import { loadWithRetry } from "./platform/loadWithRetry";
import type { Host } from "./platform/host";

const page = globalThis as Host;
const showLoadError = (): void => {
  if (LoginMgr.Ins.isEntering) PopMgr.Ins.show(i18n("游戏加载失败，即将重试"));
};
// The game's code loads during the login screen, most screens' code once the player is in the game.
page.loadMain ??= (done) => {
  void loadWithRetry(() => import("./game"), showLoadError).then(({ start }) => {
    start();
    done();
  });
};
page.loadScreens ??= (done) => void loadWithRetry(() => import("./screens")).then(done);
page.loadMapEditor ??= (done) => void loadWithRetry(() => import("./mapEditor")).then(done);

await startHost(document.body).catch((error: unknown) => {
  // Hides the loading sign, and shows the page's text about browsers that can't draw the game.
  document.body.classList.add("drawn");
  document.querySelector("p")!.hidden = false;
  // Else the client would do that as it starts.
  SDKMgr.Ins.startWatchError();
  throw error;
});
Main.boot();
const hideLoadingSign = (_event: UIEventType.Open, [name]: [name: string]): void => {
  if (name === "SplashScreenView") document.body.classList.add("drawn");
};
UIMgr.Ins.addListener(UIEventType.Open, hideLoadingSign, page);
// The server was out of reach as the page loaded, or gave something else.
if (!page.agent) page.loadAnew?.();

page.shownScreens = () => [...UIMgr.Ins.shownNames, ...(UIMgr.Ins.getView(LoginView)?.showsStart ? ["start"] : [])];
