import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { bind } from "@/extension/view/ResBase";
import { attrRows } from "../common/attributes";

/** Sums of attributes by type. A tap anywhere closes it. */
@RefClass
export class SummonerDestinyAttrPanel extends bind(BasePanel, { basicAttrList: ListView, touchNode: Node }) {
  static override readonly demo = { attrDic: Dictionary.of([[1, 120000], [2, 640000], [3, 8000]]) };
  override skinName = "summoner/prefabs/summonerDestinyAttrPanel";

  override addEvents(): void {
    this.listen(this.ui.touchNode, NodeEvent.TouchEnd, this.close);
  }

  override updateView({ attrDic }: { attrDic: Dictionary<number, number> }): void {
    this.ui.basicAttrList.dataProvider = attrRows(attrDic, { showAttrIcon: true });
  }
}
