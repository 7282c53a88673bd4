import { proxy } from "../proxy";

export class FriendProxy extends proxy("Friend", {}) {}
