import { FrameProto } from "@/proxy/proto/FrameProto";
import { family } from "../Family";

export default family("Frame", FrameProto, {
  // Frames are won in features that are still to come.
  GetFrameInfo: () => ({}),
});
