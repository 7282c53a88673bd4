import * as WchessProto from "../proto/WchessProto";
import { proxy } from "../proxy";

export class WchessProxy extends proxy("Wchess", WchessProto, {
  HeroListPPush(push) {
    this.log(push);
  },
}) {}
