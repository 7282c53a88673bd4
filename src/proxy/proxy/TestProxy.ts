import { TestProto } from "../proto/TestProto";
import { proxy } from "../proxy";

export class TestProxy extends proxy("Test", TestProto) {}
