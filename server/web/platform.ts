import { ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import type { PlatformSdk, SdkRecord } from "@/platform/host";

/** Global function of the game. */
declare const i18n: (text: string, ...values: unknown[]) => string;
declare const window: Window & { platformSdk: PlatformSdk; onShowQuery?: Record<number, object> };

/**
 * The local page's platform. Asks before purchases and shares, and plays placeholder ads. Runs in the page, so it can't use this module's
 * scope.
 */
function localPlatform(linkKinds: Readonly<Record<string, number>>): PlatformSdk {
  const { shared = "", friendId } = Object.fromEntries(new URLSearchParams(location.search));
  if (linkKinds[shared]) window.onShowQuery = { [linkKinds[shared]]: { friendId } };

  const ask = (words: string, yes?: string, no = i18n("不了")): { close(): void; answer: Promise<boolean> } => {
    const dialog = document.createElement("dialog");
    const box = document.createElement("div");
    const question = document.createElement("div");
    dialog.style.cssText = "position:fixed;inset:0;z-index:9;display:flex;background:#130d2bcc;font:600 18px sans-serif;" +
      "text-align:center;width:100%;max-width:none;height:100%;max-height:none;margin:0;padding:0;border:0;outline:0";
    box.style.cssText = "margin:auto;padding:24px;border:3px solid #ffc93c;border-radius:16px;background:#4f559f;color:#fff";
    question.style.cssText = "min-width:200px;max-width:min(400px,75vw);margin-bottom:20px;overflow-wrap:anywhere";
    question.textContent = words;
    box.append(question);
    dialog.append(box);
    document.body.append(dialog);
    // Keeps key presses from the game.
    dialog.tabIndex = -1;
    dialog.onkeydown = (event) => event.stopPropagation();
    dialog.showModal();
    // The invisible dialog stays for a moment, so that a double tap doesn't hit the button beneath it.
    const close = (): void => {
      dialog.close();
      dialog.focus();
      dialog.replaceChildren();
      dialog.style.background = "none";
      setTimeout(() => dialog.remove(), 500);
    };
    const answer = new Promise<boolean>((done) => {
      dialog.oncancel = () => {
        close();
        done(false);
      };
      for (const [caption, value] of [[no, false], [yes, true]] as const) {
        if (!caption) continue;
        const button = document.createElement("button");
        button.textContent = caption;
        button.style.cssText = "margin:0 8px;padding:10px 22px;border:0;border-radius:10px;font:inherit";
        button.style.background = value ? "#ffc93c" : "#8fb4ff";
        button.onclick = () => {
          close();
          done(value);
        };
        box.append(button);
      }
    });
    return { close, answer };
  };
  const result = (done: boolean, more: SdkRecord = {}): SdkRecord => ({ result: done ? "success" : "cancel", ...more });

  /** The current player's id. */
  let player = "";

  let recording: MediaRecorder | undefined;
  let video: Blob | undefined;
  const record = (done: (answer: SdkRecord) => void): void => {
    const pieces: Blob[] = [];
    try {
      recording = new MediaRecorder(document.querySelector("canvas")!.captureStream(30));
      recording.ondataavailable = ({ data }) => pieces.push(data);
      recording.onstart = () => done(result(true));
      recording.onstop = () => {
        video = new Blob(pieces, { type: "video/webm" });
        // The recording ended without a StopRecord.
        if (recording) done(result(false));
        recording = undefined;
      };
      recording.start();
    } catch {
      done(result(false));
    }
  };
  const stopRecording = (done: (answer: SdkRecord) => void): void => {
    recording!.addEventListener("stop", () => done(result(true)));
    recording!.stop();
    recording = undefined;
  };
  const saveVideo = (): void => {
    if (!video) return;
    const link = Object.assign(document.createElement("a"), { href: URL.createObjectURL(video), download: "dog-heroes.webm" });
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  };

  const bindPhone = async (player: string, done: (answer: SdkRecord) => void): Promise<void> => {
    const gaveUp = { result: "fail", failCode: 1 };
    const answer = (isBound: boolean): void => done({ result: isBound ? "success" : "fail" });
    const phone = window.prompt(i18n("请输入手机号"));
    if (!phone) return done(gaveUp);
    const sent = await fetch(`/sms?phone=${encodeURIComponent(phone)}`, { method: "POST" });
    if (!sent.ok) return answer(false);
    const code = await sent.text();
    if (!(await ask(i18n("{0}收到短信：验证码{1}，5分钟内有效。", phone, code), i18n("好的")).answer)) return done(gaveUp);
    answer((await fetch(`/binding?${new URLSearchParams({ player, phone, code })}`, { method: "POST" })).ok);
  };

  return {
    init: (_options, done) => done({ code: 1 }),
    login: (done) => done({ err: 1 }),
    goSwitchUser() {},
    gameReport() {},
    cmd: async ({ type, phone, role_id }, done) => {
      if (type === "SaveOpenContextData") player = String(role_id);
      if (type === "BindPhone") return bindPhone(String(role_id), done);
      if (type === "StartRecord") return record(done);
      if (type === "StopRecord") return recording ? stopRecording(done) : done(result(false));
      if (type === "ShareRecord") return saveVideo();
      if (type === "InstallExe") return done(result(await ask(i18n("把游戏装到桌面？"), i18n("好的")).answer));
      if (type !== "SendPhoneCode") return;
      const reply = await fetch(`/sms?phone=${phone}`, { method: "POST" });
      done(result(reply.ok));
      if (reply.ok) ask(i18n("{0}收到短信：验证码{1}，5分钟内有效。", phone, await reply.text()), i18n("确 定"), "");
    },

    upLoadPhoto(done) {
      const input = document.createElement("input");
      Object.assign(input, { type: "file", accept: "image/*" });
      input.oncancel = () => done({ result: "cancel" });
      input.onchange = async () => {
        done({ result: "success", data: { uploading: 1 } });
        const photo = await createImageBitmap(input.files![0]!).catch(() => undefined);
        if (!photo) return done({ result: "fail", data: { cropFail: 1 } });
        const { width, height } = photo;
        const side = Math.min(width, height);
        const canvas = document.createElement("canvas");
        canvas.width = 200;
        canvas.height = 200;
        canvas.getContext("2d")!.drawImage(photo, (width - side) / 2, (height - side) / 2, side, side, 0, 0, 200, 200);
        const body = await new Promise<Blob | null>((done) => canvas.toBlob(done));
        const reply = await fetch(`/photo?player=${player}`, { method: "POST", body });
        if (!reply.ok) return done({ result: "fail", data: { upFail: 1 } });
        done({ result: "success", data: { uploadDone: 1, imageUrl: `${location.origin}/${await reply.text()}` } });
      };
      input.click();
    },

    translateContent: async ({ content, toLang }, done) => {
      const query = new URLSearchParams({ text: String(content), to: String(toLang) });
      const contentTranslated = await (await fetch(`/translation?${query}`)).text();
      done({ method: "translateContentCB", result: contentTranslated ? "0" : "1", contentTranslated });
    },

    purchase: async ({ itemName, modulePayExt, priceText }, done) => {
      const { productName } = modulePayExt as { productName?: string };
      const question = i18n("购买{0}，{1}？只是假装付款，不会真的扣钱。", productName || i18n(itemName), priceText);
      const isBought = await ask(question, i18n("好的")).answer;
      done(result(isBought, { isTest: isBought }));
    },

    async share({ type, friendId }, done) {
      const isShared = await ask(i18n("把游戏分享给朋友？"), i18n("好的")).answer;
      done(result(isShared));
      if (!isShared || !linkKinds[type]) return;
      const link = `${location.origin}/?${new URLSearchParams({ shared: type, friendId })}`;
      await Promise.all([fetch(`/shared?player=${friendId}`, { method: "POST" }), navigator.clipboard?.writeText(link).catch(() => {})]);
      ask(i18n("链接已复制，发给朋友吧：{0}", link), i18n("确 定"), "");
    },

    loadAd: async ({ data }, done) => {
      const { close, answer: cancelled } = ask(i18n("汪！这里是一段广告 …"), undefined, i18n("跳过"));
      const ended = new Promise<boolean>((resolve) => setTimeout(() => resolve(true), 3000));
      const isWatched = await Promise.race([cancelled, ended]);
      close();
      done(isWatched ? { result: "success", data } : { result: "fail", code: -1 });
    },
  };
}

/** Kinds of shares whose link tells the game who shared it. */
const LINKS = { HangUpBind: ON_SHOW_DATA_TYPE.HangUpBind };

/** Returns the script that defines the page's platform. */
export const platformScript = (): string => `window.platformSdk = (${localPlatform.toString()})(${JSON.stringify(LINKS)});`;
