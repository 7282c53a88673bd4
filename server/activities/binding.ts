import { binding } from "@/rules/activity/binding";
import { operations } from "../activity/operations";
import { profile } from "../profile";

export default operations(binding)({
  refresh({ data, player }) {
    data.isBound = !!profile(player).phone;
  },
});
