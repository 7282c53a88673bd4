import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { sdkPorts } from "../SDKMgr";
import { BaseSDK } from "./BaseSDK";
import { H5Sdk } from "./H5Sdk";
import { NativeSdk } from "./NativeSdk";

sdkPorts.create.fill((clientType) => {
  if (clientType === CLIENT_TYPE.H5) return new H5Sdk();
  return [CLIENT_TYPE.Native, CLIENT_TYPE.Android, CLIENT_TYPE.iOS].includes(clientType) ? new NativeSdk() : new BaseSDK();
});
