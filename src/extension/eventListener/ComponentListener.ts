import { Component } from "@/engine/Component";
import { Listening } from "./Listener";

/** Base of components that raise events. */
export abstract class ComponentListener extends Listening(Component) {}
