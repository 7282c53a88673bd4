import { RefClass } from "@/extension/basecore/ClassUtils";
import { CustomOrderRender } from "./CustomOrderRender";

/** For the items of lists. */
@RefClass
export class CustomListRender extends CustomOrderRender {}
