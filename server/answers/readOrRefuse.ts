import { Refusal } from './Refusal';

/** What `read` makes of something that was sent. When it can't be read, the sender gets the reader's own words. */
export function readOrRefuse<Value>(read: () => Value): Value {
  try {
    return read();
  } catch (failure) {
    // Without the place that its cause names: the page that gets it translates the sentence.
    throw new Refusal(400, (failure as Error).message);
  }
}
