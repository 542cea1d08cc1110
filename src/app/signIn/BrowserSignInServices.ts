/** What a sign-in in the device's own browser needs from the studio around it. */
export interface BrowserSignInServices {
  /** The server that the account lives on. */
  origin(): string;
  /** Lasts as long as its window; absent where the device refuses it. */
  storage?: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> | undefined;
  /** Sends a JSON body by POST. */
  request(path: string, body: object, signal: AbortSignal): Promise<unknown>;
  /** Shows a page in the browser. */
  open(address: string): unknown;
  /** Takes the token of the new session. */
  authenticated(csrfToken: string): void;
  refreshSession(): Promise<unknown>;
  /** Tells the studio that somebody is signed in. */
  complete(): void;
  /** Milliseconds. */
  now(): number;
  wait(milliseconds: number, signal: AbortSignal): Promise<void>;
}
