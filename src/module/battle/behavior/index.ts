// Loads all kinds of nodes, as presentations refer to them by name.
import "@/core/behavior_tree/actions";
import "@/core/behavior_tree/composites";
import "@/core/behavior_tree/decorators";
import "./bullets";
import "./effects";
import "./marks";
import "./moves";
import "./shows";
