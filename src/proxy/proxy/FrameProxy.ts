import { FrameProto } from "../proto/FrameProto";
import { proxy } from "../proxy";

export class FrameProxy extends proxy("Frame", FrameProto) {}
