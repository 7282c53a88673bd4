import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { puzzle } from "@/rules/activity/puzzle";
import { activity } from "../ActivityConfig";

activity(puzzle)([ActCodeEnum.Act3346, ActCodeEnum.Act4346, ActCodeEnum.Act5346], {});
