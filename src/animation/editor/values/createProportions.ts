import { type AnimatableProperty, type Layer, layerPoseAt } from '#animation/document';
import type { PropertyValues } from '#animation/timeline';
import { isSameNumber, resizeKeepingAspect } from '#basics';
import type { Editor } from '../Editor';
import { linkedProperties } from './reachOfValues';

/** What a value from the panel means for a layer: while proportions are kept, the other side or scale grows by the same factor. */
export function createProportions(editor: Editor) {
  /** The scales of layers before somebody typed 0, which has no proportions. */
  const former = new Map<string, Scales>();

  return (layer: Layer, property: AnimatableProperty, value: number): PropertyValues => {
    const pose = layerPoseAt(layer, editor.state.time);
    const isLinked = linkedProperties(property, editor.state).length > 1;
    if (property === 'width' || property === 'height') return resizeKeepingAspect(pose, property, value, isLinked);
    if (!isLinked || (property !== 'scaleX' && property !== 'scaleY')) return { [property]: value };

    const { scaleX, scaleY } = [pose, former.get(layer.id), layer].find((scales) => scales && isSeen(scales)) ?? even;
    if (!value) former.set(layer.id, { scaleX, scaleY });
    const before = property === 'scaleX' ? scaleX : scaleY;
    // A minus mirrors one way only.
    const factor = isSameNumber(before, 0) ? 1 : Math.abs(value / before);
    // Files know no −0.
    return { scaleX: scaleX * factor || 0, scaleY: scaleY * factor || 0, [property]: value };
  };
}

type Scales = Pick<Layer, 'scaleX' | 'scaleY'>;

const even: Scales = { scaleX: 1, scaleY: 1 };

const isSeen = ({ scaleX, scaleY }: Scales) => !isSameNumber(scaleX, 0) || !isSameNumber(scaleY, 0);
