import { proxy } from "../proxy";

export class FriendPetProxy extends proxy("FriendPet", {}) {}
