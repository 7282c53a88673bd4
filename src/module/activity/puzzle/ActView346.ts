import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIUtils } from "@/core/utils/UIUtils";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { puzzle, type PuzzleRow } from "@/rules/activity/puzzle";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { showRowButton } from "../rowButton";
import { type PuzzleLook, puzzleLook } from "./looks";

/** Pieces, and boxes, that fill a row. Pictures of more than nine pieces are square; more boxes are scaled down. */
const IN_A_ROW = 3;
const COLORS = { unclaimed: parseColor("#fff691"), claimed: parseColor("#6bff5c") };
const isClaimed = ({ status }: PuzzleRow): boolean => status === Status.RECEIVED;

interface Piece extends PuzzleRow {
  number: number;
  pictures: PuzzleLook["pieces"];
  /** All pieces are claimed, which hides the texts. */
  isWhole: boolean;
}

/** A piece of the picture, which lights up with its task. */
@RefClass
export class ActView346Piece extends bind(ListItemRenderComponent<Piece>, {
  img_piece: GameSprite, lb_number: GameLabel, lb_desc: GameLabel, glow: GameSpine,
}) {
  override setData(piece: Piece): void {
    super.setData(piece);
    const { img_piece, lb_number, lb_desc, glow } = this.ui;
    const { number, pictures, status, isWhole, title = "" } = piece;
    const picture = status === Status.UNAVAILABLE ? pictures.locked : pictures.unlocked;
    img_piece.source = picture + number;
    lb_number.string = isWhole ? "" : String(number);
    lb_desc.string = isWhole ? "" : i18n(ActivityModule.Ins.getLang(title));
    lb_desc.node.color = isClaimed(piece) ? COLORS.claimed : COLORS.unclaimed;
    glow.node.active = isClaimable(piece);
  }
}

interface Box extends PuzzleRow {
  pictures: PuzzleLook["boxes"];
}

/** A box that a group of pieces opens, or all of them. */
@RefClass
export class ActView346Box extends bind(ListItemRenderComponent<Box>, { img_box: GameSprite, glow: GameSpine, opening: GameSpine }) {
  override onDisable(): void {
    UIUtils.wag(this.ui.img_box.node, false);
  }

  override setData(box: Box): void {
    super.setData(box);
    const { img_box, glow, opening } = this.ui;
    opening.node.active = false;
    img_box.source = isClaimed(box) ? box.pictures.open : box.pictures.closed;
    glow.node.active = isClaimable(box);
    UIUtils.wag(img_box.node, isClaimable(box));
  }

  /** Plays the opening. Returns a function that stops it. */
  open(done: () => void): () => void {
    const { img_box, glow, opening } = this.ui;
    UIUtils.wag(img_box.node, false);
    img_box.source = this.data.pictures.open;
    glow.node.active = false;
    return showOnce(opening, "ui_kaixiang", done);
  }
}

/** A picture whose pieces are tasks. */
@RefClass
export class ActView346 extends bind(ActivityBaseView<typeof puzzle>, {
  _bgSprite: GameSprite, _gp_tasks: ListView, _gp_boxs: ListView, _btn_bigBox: ActView346Box, _ori_TipLabel: GameLabel,
  _tipLabel: GameLabel, decoration: Node,
}) {
  override skinName = "activity/prefabs/views/ActView346";

  override addEvents(): void {
    super.addEvents();
    const { _gp_tasks, _gp_boxs, _btn_bigBox } = this.ui;
    this.onPick(_gp_tasks, ({ id }: Piece) => openScreen(ActView346TaskPanel, { activityCode: this.code, id }));
    this.onPick(_gp_boxs, (_box, index) => this.openBox(_gp_boxs.getItemCompByIndex<ActView346Box>(index)!));
    this.onPress(_btn_bigBox.getComponent(GameButton)!, () => this.openBox(_btn_bigBox));
  }

  override draw(): void {
    const { _bgSprite, _gp_tasks, _gp_boxs, _btn_bigBox, _ori_TipLabel, _tipLabel, decoration } = this.ui;
    const { ground, pieces, boxes, tips } = puzzleLook(this.code, this.config.pictures);
    const rowsOfKind = (kind: PuzzleRow["kind"]): PuzzleRow[] => this.rows.filter((row) => row.kind === kind);
    const pieceRows = rowsOfKind("piece");
    const isWhole = pieceRows.every(isClaimed);
    _bgSprite.source = ground;
    _gp_tasks.content.columns = Math.max(IN_A_ROW, Math.ceil(Math.sqrt(pieceRows.length)));
    _gp_tasks.dataProvider = pieceRows.map((row, i): Piece => ({ ...row, number: i + 1, pictures: pieces, isWhole }));
    const boxRows = rowsOfKind("box");
    _gp_boxs.itemPrefabScale = Math.min(1, IN_A_ROW / boxRows.length);
    _gp_boxs.dataProvider = boxRows.map((row): Box => ({ ...row, pictures: boxes }));
    _btn_bigBox.data = { ...rowsOfKind("prize")[0]!, pictures: boxes };
    _ori_TipLabel.node.active = !tips;
    decoration.active = !!tips;
    _tipLabel.string = (tips ?? []).map((tip) => i18n(tip)).join("\n");
  }

  /** Claims and opens a box, or previews its rewards. */
  private openBox(item: ActView346Box): void {
    const box = item.data;
    if (isClaimable(box)) return this.claim(box, (reward) => this.undo(item.open(() => reward.show())));
    if (isClaimed(box)) return this.tap(box);
    openScreen("CommonRewardPreviewView", {
      entityList: EntityDataLoader.Ins.getRewardList(GeneralConfig.convertRewardListToList(box.rewards ?? [])),
    });
  }
}

/** The task of a piece. */
@RefClass
export class ActView346TaskPanel extends bind(ActivityBasePanel<typeof puzzle>, {
  lb_title: GameLabel, lb_desc: GameLabel, list_rewards: ListView, btn_ope: CommonButtonComponent,
}) {
  static readonly demo = { activityCode: 346, id: 1001 };
  private id = 0;
  private wasClaimable = false;

  override initRunData(data: typeof ActView346TaskPanel.demo): void {
    super.initRunData(data);
    this.id = data.id;
    this.wasClaimable = false;
  }

  private get piece(): PuzzleRow | undefined {
    return this.rows.find(({ kind, id }) => kind === "piece" && id === this.id);
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_ope, () => this.tap(this.piece));
  }

  override draw(): void {
    const { lb_title, lb_desc, list_rewards, btn_ope } = this.ui;
    const { piece } = this;
    // Closes once the piece is claimed.
    if (!piece || (this.wasClaimable && isClaimed(piece))) return this.close();
    this.wasClaimable = isClaimable(piece);
    const { title = "", key = 0, max = 0, rewards } = piece;
    lb_title.string = i18n(this.getLang(title));
    lb_desc.string = `${Math.min(key, max)}/${max}`;
    list_rewards.dataProvider = GeneralConfig.convertRewardList(rewards);
    showRowButton(btn_ope, piece);
  }
}

activity(puzzle)([Act.SdBlessing, ActCodeEnum.Act3346, ActCodeEnum.Act4346, ActCodeEnum.Act5346], { view: ActView346 });
