import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";

/** Path weight and building type of a brush, stored on its picture. */
@RefClass
export class GuildFortressMapTileInfo extends Component {
  weight = 0;
  buildType: Kind = Kind.Empty;
}
