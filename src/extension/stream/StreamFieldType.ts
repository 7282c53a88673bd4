/** The tag in front of a value, by its kind. */
export enum StreamFieldType {
  RootVo,
  Object,
  List,
  Dictionary,
  Array,
  Number,
  Int,
  Boolean,
  String,
  Enum,
  Vector2,
  Vector3,
  Color,
}

/** The class names of values that have no class of their own. */
export enum StreamCShapeFieldType {
  Any = "any",
  Int = "int",
  Number = "double",
  Boolean = "bool",
  String = "string",
}
