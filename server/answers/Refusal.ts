/** A request that the server doesn't fulfil. The user reads the message as it stands. */
export class Refusal extends Error {
  readonly status: number;

  constructor(status: number, message: string) {
    super(message);
    this.status = status;
  }
}
