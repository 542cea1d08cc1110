/** The document has changed, but some who listen failed to follow. */
export class CommittedGraphEventError extends AggregateError {
  override name = 'CommittedGraphEventError';
  readonly committed = true;

  constructor(errors: Iterable<unknown>) {
    super(errors, 'Committed graph event delivery failed');
  }
}
