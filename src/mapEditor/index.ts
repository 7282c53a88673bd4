// The map editor, with all that it needs of the game.
import "../screens";

export { MapEditorEntry } from "./MapEditorEntry";
