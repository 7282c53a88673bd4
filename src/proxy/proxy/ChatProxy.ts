import { ChatModule, ChatModuleEventType } from "@/module/chat/ChatModule";
import * as ChatProto from "../proto/ChatProto";
import { proxy } from "../proxy";

export class ChatProxy extends proxy("Chat", ChatProto, {
  GetChatListRResponse({ messageList, chatList, hasReadMaxMsgIdList }, [request]) {
    if (request && messageList) ChatModule.Ins.SetMessageList(request, messageList);
    if (chatList) ChatModule.Ins.SetPrivateChatList(chatList);
    if (hasReadMaxMsgIdList) ChatModule.Ins.SetHasReadMaxMsgIdList(hasReadMaxMsgIdList);
  },
  NewMessagePPush: ({ message }) => ChatModule.Ins.AddNewMsg(message),
  ReadMsgRResponse(_reply, [request]) {
    if (!request) return;
    const { chatPlayerId, msgId } = request;
    ChatModule.Ins.updateHasReadMaxMsgIdList(chatPlayerId, { fromPlayerId: chatPlayerId, maxMsgId: msgId });
  },
  AddChatListRResponse: ({ chatList }) => ChatModule.Ins.SetPrivateChatList(chatList ?? []),
  RemoveChatListRResponse({ chatList = [] }) {
    ChatModule.Ins.SetPrivateChatList(chatList);
    ChatModule.Ins.dispatchEvent(ChatModuleEventType.RemovePrivateTalk);
  },
  DeleteChatMsgPPush: ({ msgIds = [] }) => ChatModule.Ins.deleteMsgByPlayerIDs(msgIds),
}) {}
