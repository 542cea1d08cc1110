import { failureMessage } from '#platform';
import { Refusal } from './Refusal';

/** What `read` makes of something that was sent. When it can't be read, the sender gets the reader's own words. */
export function readOrRefuse<Value>(read: () => Value): Value {
  try {
    return read();
  } catch (failure) {
    throw new Refusal(400, failureMessage(failure));
  }
}
