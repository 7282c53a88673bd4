import { RefClass } from "@/extension/basecore/ClassUtils";
import { CustomOrderRender } from "./CustomOrderRender";

/** Draws many small things on a map or in a cell part by part. Nodes with a `CustomBatchLeaf` stay whole. */
@RefClass
export class CustomBatchRender extends CustomOrderRender {}
