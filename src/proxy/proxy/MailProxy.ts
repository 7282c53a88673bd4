import { proxy } from "../proxy";

export class MailProxy extends proxy("Mail", {}) {}
