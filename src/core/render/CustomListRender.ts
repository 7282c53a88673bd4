import { RefClass } from "@/extension/basecore/ClassUtils";
import { CustomOrderRender } from "./CustomOrderRender";

/** For the items of a list: it pays where many of them have greyed or glowing parts. */
@RefClass
export class CustomListRender extends CustomOrderRender {}
