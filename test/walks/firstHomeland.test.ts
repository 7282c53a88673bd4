import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { FriendModule } from "@/module/friend/FriendModule";
import { FriendPetModule } from "@/module/friendPet/FriendPetModule";
import { FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { sendPetMail } from "../../server/home/petMails";
import { hangUp } from "../../server/modes/hangUp";
import { until } from "../support/client";
import { startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

const BEFORE_PETS = 20;
const game = startGame("demo", () => FriendModule.Ins.getMyDisturbInfo() && FriendPetModule.Ins.mailDic.length, ({ world }) => {
  hangUp(world.demo).sectionId = BEFORE_PETS;
});

test("who has a home but no pets yet gets letters there, and hears when pets come", async () => {
  const { demo, notices, server: { world } } = game;
  const letters = FriendPetModule.Ins.mailDic;
  const before = letters.length;
  sendPetMail(world, demo, { type: Letter.Disturb, pet: demo, master: world.findPlayer(118) });
  await until(() => letters.length === before + 1);

  await openScreen("FriendHomelandMainView", until);
  await waitAndTap("master_playerHead_mask");
  expect(UIMgr.Ins.isOpen("FriendPetMainPanel")).toBe(false);
  expect(notices).toEqual([expect.stringContaining("33")]);
  await waitAndTap("mail_box", "家园被捣乱");
  await until(() => [...letters].some(([, { status }]) => status));
  expect(notices.length).toBe(1);
});

test("a letter that is gone leaves the others unread", async () => {
  let isAnswered = false;
  FriendPetProxy.Ins.ReadPetMailRequest({ uuid: "gone" }).whenEnded(() => (isAnswered = true));
  await until(() => isAnswered);
  expect(FriendPetModule.Ins.isHaveNewMail()).toBe(true);
});
