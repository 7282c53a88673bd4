import { message, uint32 } from "@/extension/socket/fields";

export class SCoordinate_Coordinate_S2C extends message({}) {}
export class SCoordianteBase_Coordinate_S2C extends message({}) {}
export class GetCoordinateInfo_Coordinate_C2S extends message({}) {}
export class GetCoordinateInfoR_Coordinate_S2C extends message({ err: uint32 }) {}
export class SyncCoordinateInfo_Coordinate_C2S extends message({}) {}
export class SyncCoordinateInfoR_Coordinate_S2C extends message({ err: uint32 }) {}
export class CoordinateInfoP_Coordinate_S2C extends message({}) {}
export class GetRandomPlayers_Coordinate_C2S extends message({}) {}
export class GetRandomPlayersR_Coordinate_S2C extends message({ err: uint32 }) {}
