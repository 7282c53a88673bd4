import { proxy } from "../proxy";
import * as ActivityProto from "../proto/ActivityProto";

export class ActivityProxy extends proxy("Activity", ActivityProto) {}
