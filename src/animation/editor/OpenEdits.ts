import type { CanvasGesture } from './canvas/CanvasGesture';
import type { GraphEdit } from './graph/createGraphEdit';
import type { KeyDrag } from './keys/createKeyMoves';
import type { FillPreview } from './values/createFillPreview';
import type { ValuePad } from './values/createValuePad';

/** The edits that are still in the user's hand, at most one of each kind. Saving and remote changes wait until all are closed. */
export interface OpenEdits {
  canvas: CanvasGesture | null;
  keys: KeyDrag | null;
  graph: GraphEdit | null;
  fill: FillPreview | null;
  pad: ValuePad | null;
}

export const noOpenEdits: Readonly<OpenEdits> = {
  canvas: null,
  keys: null,
  graph: null,
  fill: null,
  pad: null,
};
