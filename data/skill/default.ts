import { act, go, help, type Steps, strike, wait } from "./kit";

/** For skills that no other file names. */
export default [go(), act("gongji", 1.5), wait(0.2), strike(), help("heal"), wait(0.12)] satisfies Steps;
