import { BaseSDK } from "./BaseSDK";

/** The adapter for a client type. */
export const createSdk = (_clientType: number): BaseSDK => new BaseSDK();
