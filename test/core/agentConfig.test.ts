import { expect, test } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { host } from "@/platform/host";

test("versions that would lead out of their folder are not taken over", () => {
  host.use({ agent: { numR: "1.0" } });
  const config = AgentConfig.Ins;
  const reply = (numR: string, configNum: string | number) => {
    config.onLoadgameConfigRemoDone(null, { data: { numR, configNum } });
    return [config.numR, config.configNum];
  };
  expect(reply("../2", "7/../../evil")).toEqual(["1.0", ""]);
  expect(reply("", -1)).toEqual(["1.0", ""]);
  expect(reply("1.2b", 77)).toEqual(["1.2b", "77"]);
  expect(reply("2?x=1", "a%2f")).toEqual(["1.2b", "77"]);
});
