import { RefClass } from "@/extension/basecore/ClassUtils";
import { CustomOrderRender } from "./CustomOrderRender";

/** For many small things on a map or in a cell; those marked with `CustomBatchLeaf` stay whole. */
@RefClass
export class CustomBatchRender extends CustomOrderRender {}
