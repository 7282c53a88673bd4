import { RefClass } from "@/extension/basecore/ClassUtils";
import { Drawable } from "./Drawable";

/** A plain rectangle in the node's colour. */
@RefClass
export class Dim extends Drawable {}
