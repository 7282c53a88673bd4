import { DecomposeModule, DecomposeModuleEventType as Event } from "@/module/decompose/DecomposeModule";
import * as DecomposeProto from "../proto/DecomposeProto";
import { proxy } from "../proxy";

export class DecomposeProxy extends proxy("Decompose", DecomposeProto, {
  DecomposeRResponse: (reply) => DecomposeModule.Ins.dispatchEvent(Event.DecomposeRResponse, reply),

  DecomposePreviewRResponse: (reply) => DecomposeModule.Ins.dispatchEvent(Event.DecomposePreviewResponse, reply),
}) {}
