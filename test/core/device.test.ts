import { expect, test } from "vitest";
import { os2Id } from "@/core/constant/ClientEnum";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { host } from "@/platform/host";

test.each([
  ["Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/126.0 Mobile Safari/537.36", "Android", "chrome", false],
  [
    "Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1 Version/17.5 Mobile/15E148 Safari/604.1",
    "iOS",
    "safari",
    false,
  ],
  ["Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/126.0 Safari/537.36 Edg/126.0", "Windows", "edge", true],
  ["Mozilla/5.0 (X11; Linux x86_64; rv:127.0) Gecko/20100101 Firefox/127.0", "Linux", "firefox", true],
])("%s", (userAgent, os, browser, pc) => {
  host.use({ userAgent });
  const device = DeviceUtils.Ins;
  expect([device.getOs(), device.getBrowser(), device.IsPC]).toEqual([os, browser, pc]);
  expect(os2Id[os]).toBeGreaterThan(0);
});
