import { LoginProto } from "../proto/LoginProto";
import { callBack, proxy } from "../proxy";

export class LoginProxy extends proxy("Login", LoginProto, { LoginRResponse: callBack }, ["LoginR"]) {}
