import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";

/** On a brush's picture: what it stands for. */
@RefClass
export class GuildFortressMapTileInfo extends Component {
  weight = 0;
  buildType: Kind = Kind.Empty;
}
