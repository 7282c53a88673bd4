import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";

const icon = (place: number): string => `guild/new_ui/guild/julebu_img_jb${place}`;

export const POSTS: Partial<Record<number, { name: string; icon: string }>> = {
  [Post.EGuildPositionTypePresident]: { name: "盟主", icon: icon(1) },
  [Post.EGuildPositionTypeVicePresident]: { name: "副盟主", icon: icon(2) },
  [Post.EGuildPositionTypePresbyter]: { name: "长老", icon: icon(3) },
};
