import * as LoginProto from "../proto/LoginProto";
import { proxy } from "../proxy";

export class LoginProxy extends proxy("Login", LoginProto, {}, { receiveErr: ["LoginR"] }) {}
