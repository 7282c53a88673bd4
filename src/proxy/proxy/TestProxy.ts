import { TestProto } from "../proto/TestProto";
import { callBack, proxy } from "../proxy";

export class TestProxy extends proxy("Test", TestProto, { MakeTestOperRResponse: callBack }) {}
