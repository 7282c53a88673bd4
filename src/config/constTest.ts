import { RefClass } from "@/extension/basecore/ClassUtils";
import { int, text } from "./table/columns";
import { namedTable } from "./table/table";

/** Constants that hold in their place while testing. */
@RefClass
export class ConstTestLO extends namedTable({ name: text, valueType: int, constValue: text }) {}
