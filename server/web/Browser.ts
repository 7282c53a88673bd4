import type { Account } from "../Accounts";
import { type Language, languageOf } from "../languages";
import type { Player } from "../Player";
import type { World } from "../World";

/** Accounts that a browser stays logged into at once. */
const MAX_LOGINS = 10;

/** The accounts that a browser is logged into. Their tokens are kept in an HttpOnly cookie. */
export class Browser {
  /** The response's Set-Cookie header, if any. */
  cookie: string | undefined;
  private readonly tokens: string[];

  constructor(
    private readonly world: World,
    private readonly name = "",
    cookies = "",
  ) {
    this.tokens = new RegExp(`\\b${name}=([\\w.]+)`).exec(cookies)?.[1]!.split(".") ?? [];
  }

  /** Adds a login to the cookie. */
  addLogin({ token }: Account): void {
    const logins = [token, ...this.tokens.filter((known) => known !== token)].slice(0, MAX_LOGINS);
    this.cookie = `${this.name}=${logins.join(".")}; Path=/; HttpOnly; SameSite=Strict`;
  }

  /** Language of the latest login's account. */
  get language(): Language | undefined {
    const account = Object.values(this.world.accounts).find(({ token }) => token && token === this.tokens[0]);
    return account && languageOf(account.language);
  }

  /** Returns a player of these accounts. */
  ownPlayer(id: string | null | undefined): Player | undefined {
    const player = this.world.playerOf(Number(id));
    const token = player && this.world.accountOf(player)?.token;
    return token && this.tokens.includes(token) ? player : undefined;
  }
}
