import { port } from "@/extension/basecore/port";
import { i18n } from "@/extension/language/i18n";
import { CMD_RESULT, UploadAvatarStatus } from "../constant/ClientEnum";
import { PopMgr } from "../popMessage/PopMgr";
import { UserCacheMgr } from "../userCache/UserCacheMgr";
import type { SdkRecord } from "./sdks/BaseSDK";

export const onAvatarUpload = port((_status: UploadAvatarStatus) => {});

/** Texts by the field that the platform's answer has. */
const FAULTS = [
  { field: "chooseFail", text: "选择图片失败" },
  { field: "cropFail", text: "裁剪图片失败" },
  { field: "upFail", text: "上传图片失败" },
  { field: "shenheFail", text: "审核图片失败" },
];

/** Handles the platform's answers to the upload of an avatar picture. Keeps the address of a finished one: its screen may have closed. */
export function handleUploadAnswer({ result, data = {}, imageUrl = data.imageUrl }: SdkRecord): void {
  if (result !== CMD_RESULT.Success) {
    const fault = FAULTS.find(({ field }) => data[field]);
    if (fault) PopMgr.Ins.show(i18n(fault.text));
    return onAvatarUpload(UploadAvatarStatus.None);
  }
  if (data.uploading) onAvatarUpload(UploadAvatarStatus.Uploading);
  if (!data.isShenhe && !data.uploadDone) return;
  // No picture is under review any more.
  UserCacheMgr.Ins.saveData("isShenheAvatar", { imageUrl: "" });
  UserCacheMgr.Ins.saveData("AutoAvatar", { imageUrl });
  onAvatarUpload(UploadAvatarStatus.UploadDone);
}
