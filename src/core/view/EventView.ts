import { RefClass } from "@/extension/basecore/ClassUtils";
import { Listening } from "@/extension/eventListener/Listener";
import { BaseView } from "./BaseView";

/** A screen that raises events of its own. */
@RefClass
export class EventView extends Listening(BaseView) {}
