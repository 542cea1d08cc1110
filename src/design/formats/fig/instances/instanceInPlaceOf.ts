import { pickFields } from '../records/recordFields';
import type * as Fig from '../schema/FigRecords';

/** An instance where the component has a frame, since it was detached there: who had chosen a component for its place goes on showing that. */
export function instanceInPlaceOf(frame: Fig.NodeChange, componentId: Fig.GUID): Fig.NodeChange {
  return { ...placeOf(frame), symbolData: { symbolID: componentId }, type: 'INSTANCE' };
}

/** What a frame says of its place, and not of itself. */
function placeOf(frame: Fig.NodeChange): Fig.NodeChange {
  return pickFields(frame, [
    'guid',
    'phase',
    'parentIndex',
    'name',
    'visible',
    'size',
    'transform',
    'componentPropRefs',
  ]);
}
