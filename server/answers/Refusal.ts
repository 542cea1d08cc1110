/** A request that the server doesn't fulfil. The user reads the message as it stands; programs go by the code. */
export class Refusal extends Error {
  readonly status: number;
  readonly code: RefusalCode | undefined;

  constructor(status: number, message: string, code?: RefusalCode) {
    super(message);
    this.status = status;
    this.code = code;
  }
}

/** What the studio does something about, other than to show it. */
export type RefusalCode = 'stale-cursor' | 'ai-connection';
