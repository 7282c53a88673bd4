import { md5 } from "js-md5";
import { expect, test } from "vitest";
import { signingText } from "@/core/http/signingText";
import { answerAccount } from "../../server/web/account";
import { World } from "../../server/World";

const world = (): World =>
  Object.assign(new World(), { servers: [{ s_id: 1, s_name: "", list_name: "", area: 1, s_healthStatus: 2, address: "" }] });
const ask = (on: World, params: Record<string, string>, key = on.settings.signKey): unknown =>
  answerAccount(on, { ...params, sign: md5(signingText(Object.entries(params)) + key) });

test("only requests with the key's signature over all their values are answered", () => {
  const one = world();
  expect(ask(one, { action: "login", username: "demo", password: "demo" })).toMatchObject({ status: 1 });
  expect(ask(one, { action: "login", username: "demo", password: "demo" }, "key")).toBeUndefined();
  expect(ask(one, { action: "constructor" })).toBeUndefined();
});

test.each(["dog", "__proto__", "toString"])("%s is an account like any other, for those who know its password", (username) => {
  const one = world();
  const login = (password: string) => ask(one, { action: "login", username, password });
  // For registrations 0 is a success.
  expect(ask(one, { action: "register", username, password: "bone" })).toEqual({ success: 0 });
  expect(ask(one, { action: "register", username, password: "other" })).toMatchObject({ success: 1 });
  expect([login("bone"), login("other")]).toMatchObject([{ status: 1 }, { status: 0 }]);
  expect(JSON.stringify(one.accounts[username])).not.toContain("bone");
  expect(({} as { token?: string }).token).toBeUndefined();
});

test("a login on another device leaves the first one's good", () => {
  const one = world();
  ask(one, { action: "register", username: "dog", password: "bone" });
  const login = (way: Record<string, string>) =>
    ask(one, { action: "login", username: "dog", password: "dog", ...way }) as { token: string };
  const { token } = login({ password: "bone" });
  login({ password: "bone" });
  expect([login({ token }), login({ token: "other" })]).toMatchObject([{ status: 1, token }, { status: 0 }]);
});
