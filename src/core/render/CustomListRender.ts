import { RefClass } from "@/extension/basecore/ClassUtils";
import { CustomOrderRender } from "./CustomOrderRender";

/** Draws the items of a list part by part. That pays off where many of them have greyed or glowing parts. */
@RefClass
export class CustomListRender extends CustomOrderRender {}
