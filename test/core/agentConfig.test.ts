import { expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import "@/screens";
import type { CommonTipsData } from "@/module/common/CommonTipsDialog";
import { host } from "@/platform/host";
import { http } from "@/platform/http";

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

test("an app older than its server leads to a restart, any other goes on", async () => {
  host.use({ agent: { numR: "1", clientType: CLIENT_TYPE.Android, HttpSerever: "http://center/game_api" } });
  const open = vi.spyOn(UIMgr.Ins, "open").mockReturnValue(undefined as never);
  const restart = vi.spyOn(SDKMgr.Ins.sdk, "restart").mockReturnValue();
  const next = vi.fn();
  for (const text of ['{"data":{"numR":"1"}}', "broken", '{"data":{"numR":"2"}}']) {
    http.use(async () => ({ status: 200, text }));
    AgentConfig.Ins.checkJsVer(next);
    await new Promise((done) => setTimeout(done));
  }
  expect([next.mock.calls.length, open.mock.calls.length]).toEqual([2, 1]);
  const data = open.mock.calls[0]![2] as CommonTipsData;
  expect(data).toMatchObject({ commonTips: "检测到客户端版本更新，请重新启动游戏", noCancelBtn: true });
  data.clickCB!({ type: 0 });
  expect(restart).toHaveBeenCalledOnce();
});
