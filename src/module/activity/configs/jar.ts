import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isWaiting } from "@/rules/activity";
import { type Jar, jar, jarSteps } from "@/rules/activity/jar";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { elementOf } from "../linked";

activity(jar)([Act.MergeServerJarCenter], {
  noticeFunc({ code, config: [steps] }) {
    const data = ActivityModule.Ins.getData(elementOf(code) ?? 0) as Jar | undefined;
    return !!data && jarSteps(steps, data).some(isWaiting);
  },
});
