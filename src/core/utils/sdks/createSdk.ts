import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { BaseSDK } from "./BaseSDK";
import { H5Sdk } from "./H5Sdk";
import { NativeSdk } from "./NativeSdk";

/** The adapter for a client type. */
export function createSdk(clientType: number): BaseSDK {
  if (clientType === CLIENT_TYPE.H5) return new H5Sdk();
  return [CLIENT_TYPE.Native, CLIENT_TYPE.Android, CLIENT_TYPE.iOS].includes(clientType) ? new NativeSdk() : new BaseSDK();
}
