export { PopMgr as MsgUtils } from "../popMessage/PopMgr";
