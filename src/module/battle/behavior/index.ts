// All kinds of nodes: presentations are read by their names.
import "@/core/behavior_tree/actions";
import "@/core/behavior_tree/composites";
import "@/core/behavior_tree/decorators";
import "./bullets";
import "./effects";
import "./marks";
import "./moves";
import "./shows";
