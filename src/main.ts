// The page's first lines: small, so that they are hardly ever lost, they bring the login screen, which brings the game.
import { bring } from "./platform/bring";

void bring(() => import("./login")).then(({ start }) => start());
