import { proxy } from "../proxy";

export class ChatProxy extends proxy("Chat", {}) {}
