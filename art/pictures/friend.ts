// Friends and their hearts.
import { drawEmoji, icon, medal, type Pictures, roundButton } from "../kit";

export default {
  "friend/new_ui/": {
    people: icon("busts-in-silhouette", 48),
    search: roundButton("blue", drawEmoji("magnifying-glass-tilted-left", 14, 12, 44, 0)),
    clear: icon("cross-mark", 40),
    heart_take: medal("love-letter", "yellow"),
    heart_give: medal("red-heart", "pink"),
    heart_done: medal("grey-heart", "grey"),
    platform: medal("speech-balloon", "grey"),
    platform_on: medal("speech-balloon", "green"),
  },
  "resources/ui/module_open/": { friend: medal("people-hugging", "pink") },
} satisfies Pictures;
