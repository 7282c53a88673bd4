import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import {
  type CanRecord_Friend_S2C as DishRecord, FriendPetMailType_Friend_Enum as LetterType,
} from "@/proxy/proto/FriendProto";
import type { PetMailInfo_FriendPet_S2C as Letter } from "@/proxy/proto/FriendPetProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { toDeviceCalendar } from "@/rules/serverZone";
import { BattleReplays } from "../battle/BattleReplays";
import { FriendEventType, FriendModule } from "../friend/FriendModule";
import { showPlayer } from "../player/showPlayer";
import { expiryOf, isDefender, recordText } from "./dishRecords";
import { FrientPetMailViewType as Kind, RecordWatchIdentity as Role } from "./FriendPetEnum";
import { askToDelete, INDENT, letterText } from "./FriendPetMailMainPanel";
import { FriendPetModule } from "./FriendPetModule";
import { FriendPetModuleEventType as Event } from "./FriendPetModuleEventType";
import { FriendPetUtil } from "./FriendPetUtil";
import { Opponent, type OpponentData } from "./Opponent";

const HIGHLIGHT = "76de79";

/** What the panel shows of a letter or record. */
interface Content {
  title: string;
  text: string;
  time: number;
  expireTime: number;
  battleUuid?: string;
  opponent?: OpponentData;
}

/** A letter or the record of a fight, with the opponent and the replay. */
@RefClass
export class FriendPetMailDetailPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  content: GameRichText,
  surplus: GameLabel,
  date: GameLabel,
  opponent: Opponent,
  deleteBtn: CommonButtonComponent,
  watchBtn: CommonButtonComponent,
  readBtn: CommonButtonComponent,
}) {
  static override readonly demo = (): object => ({ uuid: [...FriendPetModule.Ins.mailDic][0]?.[0], type: Kind.PetMail });
  override skinName = "friendPet/prefabs/friendPetMailDetailPanel";
  private uuid = "";
  private type = Kind.PetMail;

  override addEvents(): void {
    const { deleteBtn, watchBtn, readBtn } = this.ui;
    this.listen(FriendPetModule.Ins, Event.PetMailListUpdate, (_event, [letter]) => {
      if (letter?.uuid === this.uuid) this.show();
    });
    this.listen(FriendPetModule.Ins, Event.DelPetMailRResponse, () => {
      if (!this.letter && !this.record) this.close();
    });
    this.listen(FriendModule.Ins, FriendEventType.CAN_RECORD_UPDATE, () => {
      if (this.record) this.show();
    });
    this.onPress(watchBtn, () => {
      const uuid = (this.letter ?? this.record)?.battleUuid;
      if (uuid) BattleReplays.Ins.play(uuid, BattleType.EBattleTypeFriend);
    });
    this.onPress(readBtn, () => {
      const playerId = this.letter?.master?.playerId;
      if (playerId) showPlayer(playerId, { blockArrest: false });
    });
    this.onPress(deleteBtn, () => {
      // Records can only be deleted all at once.
      if (this.type !== Kind.PetMail) return askToDelete(this.type, () => this.close());
      this.whenDone(FriendPetProxy.Ins.DelPetMailRequest({ uuid: this.uuid }), () => !this.letter, () => this.close());
    });
  }

  override updateView({ uuid = "", type }: { uuid?: string; type: Kind }): void {
    this.uuid = uuid;
    this.type = type;
    const { letter, record } = this;
    this.show();
    // Letters have no opponent until they have been read.
    if (letter && (!letter.status || !this.opponentOf(letter))) FriendPetProxy.Ins.ReadPetMailRequest({ uuid }).isRepeatable = true;
    if (record && !record.isRead) FriendProxy.Ins.ReadCanRecordRequest({ uuid }, [uuid]);
  }

  private get letter(): Letter | undefined {
    return this.type === Kind.PetMail ? (FriendPetModule.Ins.mailDic.getValue(this.uuid) ?? undefined) : undefined;
  }

  private get record(): DishRecord | undefined {
    return this.type === Kind.CanRecord ? FriendModule.Ins.getRecordInfoByUuid(this.uuid) : undefined;
  }

  private opponentOf(letter: Letter): OpponentData | undefined {
    return FriendPetUtil.getMailShowPlayerInfo(letter, FriendPetUtil.getMailShowPlayerType(letter))?.info;
  }

  private contentOfLetter(letter: Letter): Content {
    const { title, desc: text } = letterText(letter, HIGHLIGHT);
    const { sendTime: time = 0, expireTime = 0, battleUuid } = letter;
    return { title, text, time, expireTime, battleUuid, opponent: this.opponentOf(letter) };
  }

  private contentOfRecord(record: DishRecord): Content {
    const { dt: time = 0, battleUuid, cBaseInfo, bBaseInfo, lTeam, rTeam } = record;
    return {
      title: i18n("料理争夺信息"),
      text: recordText(record, { isRich: true }),
      time,
      expireTime: expiryOf(record),
      battleUuid,
      opponent: isDefender(record) ? { baseInfo: cBaseInfo, heroList: lTeam?.team } : { baseInfo: bBaseInfo, heroList: rTeam?.team },
    };
  }

  private show(): void {
    const { letter, record, ui } = this;
    const content = letter ? this.contentOfLetter(letter) : record && this.contentOfRecord(record);
    if (!content) return;
    const { title, text, time, expireTime, battleUuid, opponent } = content;
    ui.lb_title.string = title;
    ui.content.string = INDENT + text;
    ui.surplus.string = FriendPetUtil.getMailSurplusTimeTxt({ expireTime });
    ui.date.string = new Date(toDeviceCalendar(time) * 1000).toLocaleDateString();
    ui.opponent.node.active = !!opponent;
    if (opponent) ui.opponent.data = opponent;
    ui.watchBtn.node.active = !!battleUuid;
    const isAboutDamage = (letter?.type as LetterType) === LetterType.Disturb;
    ui.readBtn.node.active = isAboutDamage && FriendPetUtil.getMailIdentity(letter!) === Role.Pet;
  }
}
