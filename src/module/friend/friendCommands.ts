import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { command, number } from "../gm/command";

command("addFriend", { friendId: number }, ({ friendId }) => FriendProxy.Ins.AddFriendRequest({ friendId }, [{ friendId }]));
